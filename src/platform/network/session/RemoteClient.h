#pragma once

#include "network/NetworkInput.h"
#include "network/session/Events.h"
#include "network/session/Packets.h"
#include "network/session/SceneLoads.h"
#include "network/transport/Transport.h"

namespace Orvanta {

// The inputs of one player by tick, as far back as somebody may still ask.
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

// How long packets take to one client and back.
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

// What the authority knows of one client.
struct RemoteClient {
    RemoteClient(Connection link, PlayerRef player, const SceneLoads& loads)
        : Link(link),
          Player(player),
          Gate(loads) {}

    Connection Link;
    PlayerRef Player;
    int Base = 0;  // the newest state that it has, or is certain to get
    UnconfirmedEvents Log;
    SceneGate Gate;
    int GateSince = 0;  // the first packet with what lies behind the open gate
    int LastHeard = 0;
    bool HasSpoken = false;  // since it was let in
    InputTrack Inputs;
    int NewestInput = 0;
    static constexpr int NoInput = 1000;
    int InputLead = NoInput;  // by how many ticks those since the last packet came early, at least
    int NewestCall = 0;
    // One call a tick for long, and this many at once: more than any game makes.
    static constexpr int MostCallsLately = 600;
    int CallsLately = 0;
    int RefusedCalls = 0;
    RoundTrip Trip;

    // Takes in where it stands and what its player does.
    void Hear(ClientUpdate& update, int now, const InputFormat& format);
    void HasState(int tick) {
        Base = std::max(Base, tick);
        Log.Confirm(Base);
    }
};

}  // namespace Orvanta
