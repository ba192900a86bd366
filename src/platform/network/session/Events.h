#pragma once

#include <span>
#include <string>
#include <variant>
#include <vector>

#include "core/Quaternion.h"
#include "core/Vector.h"
#include "network/Bytes.h"
#include "network/PlayerRef.h"
#include "network/session/SceneLoads.h"
#include "network/session/Session.h"

// The events that the authority sends to each client, in addition to the states. Each arrives once, and in
// order.

namespace Orvanta {

struct SpawnEvent {
    NetworkId Id;
    bool BelongsToScene = false;  // false if the object belongs to the session and survives changes of scenes
    size_t StateWords = 0;        // the size of its state
    PlayerRef InputAuthority;
    std::string Template;
    Vector3 Position;
    Quaternion Rotation;
};

// Gives an id to an object that is part of the scene file. The client has created this object itself when it
// loaded the scene. `Index` is the object's position in the list that was passed to RegisterSceneObjects. If
// the id is 0, the authority has removed the object, so the client removes it too.
struct PlacedObjectEvent {
    size_t Index = 0;
    NetworkId Id;
    size_t StateWords = 0;  // the size of its state
};

struct DespawnEvent {
    NetworkId Id;
    std::span<const uint8_t> FinalState;  // the last state of the object, as a delta from zeros
};

struct CallEvent {
    CallAddress Address;
    int Tick = 0;  // the authority's tick when it sent the call
    PlayerRef Sender;
    std::span<const uint8_t> Arguments;
};

enum class PlayerEventType : uint8_t { Joined, Left, ObjectSet };
struct PlayerEvent {
    PlayerEventType Type{};
    PlayerRef Player;
    NetworkId Object;
};

using Event = std::variant<SpawnEvent, PlacedObjectEvent, DespawnEvent, CallEvent, PlayerEvent>;

std::vector<uint8_t> WriteEvent(const Event& event);
Event ReadEvent(ByteReader& from);  // spans in the event point into the data that is read

PlayerRef ReadPlayer(ByteReader& from);

void WriteAddress(ByteWriter& to, CallAddress call);
CallAddress ReadAddress(ByteReader& from);

// The events that a client hasn't confirmed yet. Every packet to the client repeats them.
class UnconfirmedEvents {
public:
    void Add(int tick, int sceneLoadNumber, std::vector<uint8_t> event) {
        _entries.push_back({tick, sceneLoadNumber, std::move(event)});
    }
    void Confirm(int tick);    // removes the events that the client got with the packet of this tick
    void RemoveSceneEvents();  // called when the client has left its scene
    void Write(ByteWriter& to, int packetTick) const;

private:
    struct Entry {
        int tick;             // packets from this tick on contain the event
        int sceneLoadNumber;  // the number of the scene load that the event belongs to
        std::vector<uint8_t> bytes;
    };
    std::vector<Entry> _entries;
};

}  // namespace Orvanta
