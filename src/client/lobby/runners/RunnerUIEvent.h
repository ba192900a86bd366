#pragma once

#include "events/EventBus.h"

namespace Orvanta {

// Posted by the parts of the runners screen and the locker room, to keep each other up to date.
struct RunnerUIEvent {
    enum class E {
        FocusRunner,  // the runner is shown, but not selected
        ChangeSkin,   // the player has pressed a skin in the locker room
        // The runner is shown in this skin. If the player owns the runner, the runner also wears it from now
        // on.
        SelectSkin,
        UpgradeRunner,      // the runner's level may have changed
        SelectRunner,       // the runner is selected for the next race
        RefreshRunnerSlot,  // the runner or the skin may have been bought
    };
    E EventType{};
    int RunnerId = 0;
    int SkinId = 0;  // 0 if the event isn't about a skin

    static void Trigger(E eventType, int runnerId, int skinId = 0) {
        Post(RunnerUIEvent{eventType, runnerId, skinId});
    }
};

}  // namespace Orvanta
