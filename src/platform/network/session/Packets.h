#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "network/Bytes.h"
#include "network/NetworkInput.h"
#include "network/PlayerRef.h"
#include "network/RunnerCallbacks.h"

// The packets that the peers of a session send to each other. Each begins with its kind.

namespace Orvanta {

enum class PacketKind : uint8_t {
    Hello,    // client: may I join?
    Welcome,  // authority: yes
    Refusal,  // authority: no
    State,    // authority, every second tick: StateHeader, events, states
    Update,   // client, every tick: ClientUpdate, calls
};

// In bytes. Larger packets are sent reliably, since they consist of so many datagrams that one would often be
// lost.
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
    int Base = 0;       // the tick of the state that the deltas are based on; 0 is none
    int Input = 0;      // the tick of the newest input that the authority has received from this client
    int InputLead = 0;  // the smallest lead, in ticks, of the inputs since the last packet
    int Call = 0;       // the number of the newest remote call that the authority has received
    int HandOvers = 0;  // how many hand-overs of this client the authority knows
    int HandOver = 0;   // the number of the hand-over to whose scene objects and calls belong; 0 is none

    void Write(ByteWriter& to) const;
    static StateHeader Read(ByteReader& from);
};

struct ClientUpdate {
    static constexpr size_t MostInputs = 16;

    int State = 0;  // the tick of the newest state that has arrived
    int Tick = 0;   // the tick of the last input
    std::vector<NetworkInput> Inputs;
    int KnownHandOvers = 0;
    std::vector<std::string> HandOvers;  // the names of the scenes that were handed over after those
    bool InScene = false;                // whether the client is still in the last of these scenes

    void Write(ByteWriter& to, size_t inputWords) const;
    static ClientUpdate Read(ByteReader& from, size_t inputWords);
};

}  // namespace Orvanta
