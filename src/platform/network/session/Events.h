#pragma once

#include <span>
#include <string>
#include <variant>
#include <vector>

#include "core/Quaternion.h"
#include "core/Vector.h"
#include "network/Bytes.h"
#include "network/PlayerRef.h"
#include "network/session/Session.h"

// What the authority must get to each client, beside the state: once, and in order.

namespace Orvanta {

struct SpawnEvent {
    NetworkId Id;
    bool InScene = false;  // and not in the session itself
    size_t Words = 0;      // of its state
    PlayerRef InputAuthority;
    std::string Template;
    Vector3 Position;
    Quaternion Rotation;
};

// The nth object that was placed in the scene; without an id the authority has it no more.
struct AttachEvent {
    size_t Index = 0;
    NetworkId Id;
    size_t Words = 0;
};

struct DespawnEvent {
    NetworkId Id;
    std::span<const uint8_t> State;  // its last, as the difference from nothing
};

struct CallEvent {
    CallAddress To;
    int Tick = 0;  // when it was sent
    PlayerRef Sender;
    std::span<const uint8_t> Arguments;
};

struct PlayerEvent {
    enum class E : uint8_t { Joined, Left, ObjectSet };
    E Type{};
    PlayerRef Player;
    NetworkId Object;
};

using Event = std::variant<SpawnEvent, AttachEvent, DespawnEvent, CallEvent, PlayerEvent>;

std::vector<uint8_t> WriteEvent(const Event& event);
Event ReadEvent(ByteReader& from);  // points into what is read

PlayerRef ReadPlayer(ByteReader& from);

void WriteAddress(ByteWriter& to, CallAddress call);
CallAddress ReadAddress(ByteReader& from);

// The events that one client has not confirmed yet. Every packet repeats them.
class UnconfirmedEvents {
public:
    void Add(int tick, bool inScene, std::vector<uint8_t> event) {
        _entries.push_back({tick, inScene, std::move(event)});
    }
    void Confirm(int tick);
    void LeaveScene();  // what belonged to it is of no interest any more
    void Write(ByteWriter& to, int tick) const;

private:
    struct Entry {
        int tick;  // of the first packet that can hold it
        bool inScene;
        std::vector<uint8_t> bytes;
    };
    std::vector<Entry> _entries;
};

}  // namespace Orvanta
