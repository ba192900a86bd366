#pragma once

#include "events/EventBus.h"

namespace Orvanta {

// What happens on the runners screen. Its parts know each other only by this.
struct RunnerUIEvent {
    enum class E {
        FocusRunner,  // he is looked at, not chosen
        ChangeSkin,
        SelectSkin,         // he wears another skin
        UpgradeRunner,      // his level may have changed
        SelectRunner,       // he is the one who races next
        RefreshRunnerSlot,  // he or a skin of his may be the player's now
    };
    E EventType{};
    int RunnerId = 0;
    int SkinId = 0;  // 0 if it's not about a skin

    static void Trigger(E eventType, int runnerId, int skinId) {
        Post(RunnerUIEvent{eventType, runnerId, skinId});
    }
};

}  // namespace Orvanta
