#pragma once

#include <optional>
#include <vector>

#include "core/GameInstance.h"
#include "network/NetworkBehaviour.h"
#include "network/TickTimer.h"
#include "tasks/Task.h"

namespace Orvanta {

class Participant;

// Those who will race together come one after the other. The authority waits for them, and everybody knows for how long.
class Gathering final : public NetworkBehaviour {
public:
    static inline const PerGame<Ref<Gathering>> Instance;

    // On the authority: until all who have been asked are here, for a while, or until the host has waited enough. Without a
    // number, whoever likes to comes, and the while begins with the first of them: they may have to build the game yet.
    Task<> WaitForPeople(std::optional<int> asked);

    // On every peer: who waits for longer runs about with those who are here. Those who are all quick never see that room.
    static Task<> RunAbout();
    void HasOpened();  // there

    float SecondsLeft() const { return _patience->RemainingSeconds(); }
    bool WaitsForFirstGuest() const { return _waitsForFirstGuest; }  // on the host; as long as it takes
    static std::vector<const Participant*> People();
    static void ToggleReady();  // of this peer's player, while running about there

private:
    void Spawned() override { *Instance = this; }
    void EndSoon(TickTimer soonest);
    bool IsSomebodySilent() const;  // who loads, or has gone
    void SendTheLostAway();         // their places are free for others, or for themselves when they come back

    Replicated<TickTimer> _patience{this, "_patience"};
    TickTimer _shortestStay;
    bool _waitsForFirstGuest = false;

    float _patienceWithPeople = 20;  // seconds
    float _patienceWithParty = 10;   // seconds, with those who were in its lobby a moment ago
    float _quick = 3;                // seconds, in which nobody needs a room to wait in
    float _shortestLook = 3;         // seconds, at a room that has opened
    float _longestPause = 1;         // seconds, in which somebody who is here may say nothing
    float _longestSilence = 6;       // seconds; this room loads in much less
    TEMPLATE_FIELDS(
        _patienceWithPeople, _patienceWithParty, _quick, _shortestLook, _longestPause, _longestSilence)
};

}  // namespace Orvanta
