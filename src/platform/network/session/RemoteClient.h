#pragma once

#include "network/NetworkInput.h"
#include "network/session/Events.h"
#include "network/session/Packets.h"
#include "network/session/SceneLoads.h"
#include "network/transport/Transport.h"

namespace Orvanta {

// The inputs of one player for the last ticks.
class InputHistory {
public:
    static constexpr int Length = 64;

    void Store(int tick, const NetworkInput& input) { _entries[size_t(tick) % Length] = {tick, input}; }
    // Returns null if there is no input for this tick.
    const NetworkInput* At(int tick) const {
        const Entry& entry = _entries[size_t(tick) % Length];
        return entry.tick == tick && entry.input.IsSet ? &entry.input : nullptr;
    }

private:
    struct Entry {
        int tick = 0;
        NetworkInput input;
    };
    std::array<Entry, Length> _entries;
};

// Measures the time from sending a packet to a client until its confirmation arrives.
class RoundTripTimer {
public:
    void PacketSent(int tick);
    void PacketConfirmed(int tick);
    double Seconds() const { return _seconds; }

private:
    struct Packet {
        int tick = 0;
        double sentAt = 0;
    };
    Packet& PacketOf(int tick);

    std::array<Packet, 64> _packets;
    double _seconds = 0;
};

// What the authority knows about one client.
struct RemoteClient {
    RemoteClient(ConnectionId connection, PlayerRef player, const SceneLoads& loads)
        : Connection(connection),
          Player(player),
          SharedScene(loads) {}

    ConnectionId Connection;
    PlayerRef Player;
    int ConfirmedTick = 0;  // the tick of the newest state that the client has, or is certain to get
    UnconfirmedEvents Events;
    SharedSceneOfClient SharedScene;
    int FirstTickWithSceneObjects = 0;  // packets from this tick on contain the objects of the scene
    int LastPacketTick = 0;
    bool HasSentUpdate = false;  // since it was accepted
    InputHistory Inputs;
    int NewestInputTick = 0;
    int SmallestInputEarliness = StateHeader::NoNewInput;  // the InputEarliness of the next StateHeader
    int NewestCall = 0;                                    // the number of the last remote call
    // The maximum of RecentCalls. A client that exceeds it is disconnected. So a client can make this many
    // remote calls at once, and then one a tick.
    static constexpr int MaxRecentCalls = 600;
    int RecentCalls = 0;  // rises by one with each call, and falls by one in each tick
    int RefusedCalls = 0;
    RoundTripTimer RoundTrip;

    void ApplyUpdate(ClientUpdate& update, int currentTick, const InputFormat& format);
    void ConfirmState(int tick) {
        ConfirmedTick = std::max(ConfirmedTick, tick);
        Events.Confirm(ConfirmedTick);
    }

private:
    void CheckSceneLoads(const ClientUpdate& update) const;
    void StoreInputs(ClientUpdate& update, int currentTick, const InputFormat& format);
    void UpdateScene(const ClientUpdate& update);
};

}  // namespace Orvanta
