#pragma once

#include <vector>

#include "events/EventBus.h"
#include "network/PlayerRef.h"

namespace Orvanta {

// These players have their results.
struct InGameRaceResultSyncEvent {
    std::vector<PlayerRef> PlayerRefs;
    bool IsRetire = false;  // they are out while the race goes on

    static void Trigger(std::vector<PlayerRef> players, bool isRetire) {
        Post(InGameRaceResultSyncEvent{std::move(players), isRetire});
    }
};

}  // namespace Orvanta
