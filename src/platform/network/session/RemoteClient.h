#pragma once

#include "network/NetworkInput.h"
#include "network/session/Events.h"
#include "network/session/Packets.h"
#include "network/session/SceneLoads.h"
#include "network/transport/Transport.h"

namespace Orvanta {

// The inputs of one player for the last ticks.
class InputTrack {
public:
    static constexpr int Length = 64;

    void Keep(int tick, const NetworkInput& input) { _entries[size_t(tick) % Length] = {tick, input}; }
    const NetworkInput* At(int tick) const {
        const Entry& entry = _entries[size_t(tick) % Length];
        return entry.tick == tick && entry.input.Given ? &entry.input : nullptr;
    }

private:
    struct Entry {
        int tick = 0;
        NetworkInput input;
    };
    std::array<Entry, Length> _entries;
};

// Measures the time from sending a packet to a client until its confirmation arrives.
class RoundTrip {
public:
    void Sent(int tick);
    void Confirmed(int tick);
    double Seconds() const { return _seconds; }

private:
    struct Entry {
        int tick = 0;
        double at = 0;
    };
    std::array<Entry, 64> _sent;
    double _seconds = 0;
};

// What the authority knows about one client.
struct RemoteClient {
    RemoteClient(Connection link, PlayerRef player, const SceneLoads& loads)
        : Link(link),
          Player(player),
          Gate(loads) {}

    Connection Link;
    PlayerRef Player;
    int Base = 0;  // the tick of the newest state that it has, or is certain to get
    UnconfirmedEvents Log;
    SceneGate Gate;
    int GateSince = 0;  // packets from this tick on contain the objects of the scene
    int LastHeard = 0;
    bool HasSpoken = false;  // has sent an update since it was accepted
    InputTrack Inputs;
    int NewestInput = 0;
    static constexpr int NoInput = 1000;
    int InputLead = NoInput;  // the smallest lead, in ticks, of the inputs since the last packet
    int NewestCall = 0;
    // A client can make this many calls at once, and then one a tick. No game makes more.
    static constexpr int MostCallsLately = 600;
    int CallsLately = 0;
    int RefusedCalls = 0;
    RoundTrip Trip;

    // Handles an update: the confirmed state, the inputs and the hand-overs of scenes.
    void Hear(ClientUpdate& update, int now, const InputFormat& format);
    void HasState(int tick) {
        Base = std::max(Base, tick);
        Log.Confirm(Base);
    }
};

}  // namespace Orvanta
