#pragma once

#include <optional>
#include <vector>

#include "core/GameInstance.h"
#include "network/NetworkBehaviour.h"
#include "network/TickTimer.h"
#include "tasks/Task.h"

namespace Orvanta {

class Participant;

// Delays the start of a race until its players have joined. Meanwhile, they can be in the waiting room. The
// time that is left is replicated to all peers.
class Gathering final : public NetworkBehaviour {
public:
    static inline PerGameInstance<Ref<Gathering>> Instance;

    // Called on the authority. Waits until the expected players are present, the time is up, or the host is
    // ready. If `expectedPlayers` is empty, anybody can join, and a host waits without a time limit until the
    // first client has joined.
    Task<> WaitForPlayers(std::optional<int> expectedPlayers);

    // Called on every peer. Loads the waiting room, in which players can run around, unless the race starts
    // within a few seconds.
    static Task<> OpenWaitingRoom();
    void OnWaitingRoomLoaded();  // called when the authority has loaded the waiting room

    float SecondsLeft() const { return _deadline->RemainingSeconds(); }
    // Returns true on a host that waits for the first client. Until a client joins, there is no time limit,
    // because the other player may still be setting up the game.
    bool WaitsForFirstClient() const { return _waitsForFirstClient; }
    static std::vector<const Participant*> HumanPlayers();
    static void ToggleReady();  // for the local player; does nothing outside of the waiting room

private:
    void Spawned() override { *Instance = this; }
    Task<> WaitUntilDeadline(std::optional<int> expectedPlayers);
    Task<> WaitForUnresponsiveClients();
    void UpdateDeadline(size_t expectedPlayers, float maxWait);
    void ShortenWaitTo(float seconds);
    bool IsAnyClientUnresponsive() const;  // true while a client is loading, frozen or gone
    void DisconnectLostClients();          // disconnects clients that don't respond; they can join again

    Replicated<TickTimer> _deadline{this, "_deadline"};
    TickTimer _earliestStart;  // after the minimum time in the waiting room
    bool _waitsForFirstClient = false;

    // In seconds:
    float _maxWaitForAnyone = 20;  // time limit if anybody can join
    float _maxWaitForParty = 10;   // time limit for a party, whose members come directly from the lobby
    float _roomDelay = 3;          // time before the waiting room opens
    float _minTimeInRoom = 3;      // minimum time in the waiting room
    float _silentAfter = 1;        // time without packets after which a client counts as unresponsive
    float _lostAfter = 6;          // time after which it is disconnected; loading takes much less
    TEMPLATE_FIELDS(_maxWaitForAnyone, _maxWaitForParty, _roomDelay, _minTimeInRoom, _silentAfter, _lostAfter)
};

}  // namespace Orvanta
