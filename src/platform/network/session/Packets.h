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
    State,    // authority, every 2 ticks: StateHeader, events, states
    Update,   // client, every tick: ClientUpdate, calls
};

// The authority sends a packet with states to each client once in this many ticks.
inline constexpr int TicksPerPacket = 2;

// Packets with more bytes than this are sent reliably. They consist of so many datagrams that often at least
// one would be lost.
inline constexpr size_t MaxUnreliableBytes = 4 * 1200;

struct Hello {
    static constexpr uint32_t CurrentVersion = 1;

    uint32_t Version = CurrentVersion;
    uint32_t InputWords = 0;
    std::string SessionName;

    void Write(ByteWriter& to) const;
    static Hello Read(ByteReader& from);
};

struct StateHeader {
    static constexpr int NoNewInput = 1000;  // a value of InputEarliness, larger than any real one

    int Tick = 0;
    int BaseTick = 0;         // the tick of the state that the deltas are based on; 0 is none
    int NewestInputTick = 0;  // of the inputs that the authority has received from this client
    // The smallest number of ticks by which an input since the last packet has arrived early. Negative if an
    // input was late, NoNewInput if none has arrived.
    int InputEarliness = 0;
    int NewestCall = 0;               // the number of the newest remote call that the authority has received
    int ConfirmedSceneLoadCount = 0;  // how many scene loads of this client the authority has received
    // The client's number for its load of the scene that both peers share, or 0 if they share none.
    int SharedSceneLoadNumber = 0;

    void Write(ByteWriter& to) const;
    static StateHeader Read(ByteReader& from);
};

struct ClientUpdate {
    static constexpr size_t MaxInputs = 16;

    int NewestStateTick = 0;  // of the states that the client has received
    int LastInputTick = 0;
    std::vector<NetworkInput> Inputs;  // one for each tick up to LastInputTick
    int ConfirmedSceneLoadCount = 0;   // how many scene loads of the client the authority has confirmed
    std::vector<std::string> UnconfirmedSceneLoads;  // the scene names of the others
    bool IsInScene = false;  // whether the client is still in the last scene that it has loaded

    void Write(ByteWriter& to, size_t inputWords) const;
    static ClientUpdate Read(ByteReader& from, size_t inputWords);
};

}  // namespace Orvanta
