#pragma once

#include <vector>

#include "events/EventBus.h"
#include "network/PlayerRef.h"

namespace Orvanta {

struct InGameRaceResultSyncEvent {
    enum class E {
        SendResults,    // the authority should send these players their results
        Retire,         // the local player is out of a tutorial's race
        GameResultEnd,  // the local player's result should be shown
    };
    E EventType = E::SendResults;
    std::vector<PlayerRef> PlayerRefs;
    bool IsRetire = false;  // true if these players are out early, while the race goes on

    static void Trigger(E type) { Post(InGameRaceResultSyncEvent{.EventType = type}); }
    static void ShowResult() { Trigger(E::GameResultEnd); }
    static void Trigger(std::vector<PlayerRef> players, bool isRetire) {
        Post(InGameRaceResultSyncEvent{E::SendResults, std::move(players), isRetire});
    }
};

}  // namespace Orvanta
