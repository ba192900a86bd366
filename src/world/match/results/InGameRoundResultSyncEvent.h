#pragma once

#include "events/EventBus.h"
#include "network/PlayerRef.h"

namespace Orvanta {

// Who won the round, to be shown for so many seconds; 0 ends that.
struct InGameRoundResultSyncEvent {
    Orvanta::PlayerRef PlayerRef;
    float ExitTime = 0;

    static void Trigger(Orvanta::PlayerRef player, float exitTime) {
        Post(Reused<InGameRoundResultSyncEvent>() = {player, exitTime});
    }
    static void TriggerOff() { Trigger(Reused<InGameRoundResultSyncEvent>().PlayerRef, 0); }
};

}  // namespace Orvanta
