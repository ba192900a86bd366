#pragma once

#include <vector>

#include "events/EventBus.h"
#include "network/PlayerRef.h"

namespace Orvanta {

struct InGameRaceResultSyncEvent {
    enum class E {
        ReceiveGameResult,  // the authority should send these players their results
        Retire,             // the local player is out of a tutorial's race
        GameResultEnd,      // the results can be shown
    };
    E EventType = E::ReceiveGameResult;
    std::vector<PlayerRef> PlayerRefs;
    bool IsRetire = false;  // true if these players are out early, while the race goes on

    static void Trigger(E type) { Post(InGameRaceResultSyncEvent{.EventType = type}); }
    static void Trigger(std::vector<PlayerRef> players, bool isRetire) {
        Post(InGameRaceResultSyncEvent{E::ReceiveGameResult, std::move(players), isRetire});
    }
};

}  // namespace Orvanta
