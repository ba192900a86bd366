#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "network/Bytes.h"
#include "network/NetworkInput.h"
#include "network/PlayerRef.h"
#include "network/RunnerCallbacks.h"

// What the peers of a session send each other. Every packet begins with its kind.

namespace Orvanta {

enum class PacketKind : uint8_t {
    Hello,    // client: may I join?
    Welcome,  // authority: yes
    Refusal,  // authority: no
    State,    // authority, every second tick: StateHeader, events, states
    Update,   // client, every tick: ClientUpdate, calls
};

// Larger packets go reliably: more fragments would hardly ever all arrive.
inline constexpr size_t LargestUnreliable = 4 * 1200;

struct Hello {
    static constexpr uint32_t CurrentVersion = 1;

    uint32_t Version = CurrentVersion;
    uint32_t InputWords = 0;
    std::string SessionName;

    void Write(ByteWriter& to) const;
    static Hello Read(ByteReader& from);
};

struct StateHeader {
    int Tick = 0;
    int Base = 0;       // the state that this one is the difference from; 0 is nothing
    int Input = 0;      // the newest that came from this client
    int InputLead = 0;  // by how many ticks it came early
    int Call = 0;       // the newest that came from this client
    int HandOvers = 0;  // how many of its hand-overs are known
    int HandOver = 0;   // the one that objects and calls of a scene belong to

    void Write(ByteWriter& to) const;
    static StateHeader Read(ByteReader& from);
};

struct ClientUpdate {
    static constexpr size_t MostInputs = 16;

    int State = 0;  // the newest that has arrived
    int Tick = 0;   // of the last input
    std::vector<NetworkInput> Inputs;
    int KnownHandOvers = 0;
    std::vector<std::string> HandOvers;  // the scenes of those that follow
    bool InScene = false;                // the last one hasn't been left

    void Write(ByteWriter& to, size_t inputWords) const;
    static ClientUpdate Read(ByteReader& from, size_t inputWords);
};

}  // namespace Orvanta
