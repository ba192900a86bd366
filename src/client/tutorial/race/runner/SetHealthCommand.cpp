/*
 * Heals or damages the player's runner towards a target value, and plays a sound at each step. It
 * uses the runner's own healing and damage methods instead of writing the health directly.
 */
#include <algorithm>
#include <cmath>

#include "data/sounds/SoundData.h"
#include "data/tables/RowKey.h"
#include "foundations/DebugPrint.h"
#include "interfaces/Sounds.h"
#include "simulation/hero/OVHeroController.h"
#include "tasks/Waits.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

// Changes the runner's health to a value, in steps that the player can follow.
class SetHealthCommand final : public LongTutorialAction {
    Task<> Do() override {
        const Ref<OVHeroController> runner = *OVHeroController::Local;
        if (!runner) {
            DebugPrint::LogError("SetHealthCommand", "Can't find local player's hero controller.");
            co_return;
        }
        // Gradual change needs more than one step and a positive interval. Otherwise the whole
        // difference is applied in a single step.
        const bool isGradual = _interpolateTime > 1 && _interpolateInterval > 0;
        const int steps = isGradual ? _interpolateTime : 1;
        // From 100 to 40 in 3 steps gives -20 per step. The amount is fixed here, so other healing
        // or damage in between shifts the final health.
        const float hpPerStep = (_hpValueToSet - runner->CurrentHp) / float(steps);
        for (int i = 0; runner && i < steps; ++i) {
            const PlayerRef noAttacker;
            if (hpPerStep > 0)
                runner->RecoveryHp(hpPerStep);
            else
                runner->ApplyDamage(noAttacker, std::abs(hpPerStep), /*showText=*/true);
            Sounds->Play(_soundIdOnSetHealth.Value, SameClipPlayType::StopAndPlay);
            // The wait also follows the last step, so 3 steps with an interval of 0.5 take 1.5
            // seconds. The loop checks the runner again afterwards, since it may have gone.
            if (isGradual) co_await Delay(_interpolateInterval, WhileExecuted());
        }
    }

    float _hpValueToSet = 100;
    int _interpolateTime = 1;        // number of steps
    float _interpolateInterval = 0;  // seconds between two steps
    RowKey<DataManager::Sounds> _soundIdOnSetHealth;
    TEMPLATE_FIELDS(_hpValueToSet, _interpolateTime, _interpolateInterval, _soundIdOnSetHealth)
};
REGISTER_COMPONENT(SetHealthCommand)

}  // namespace Orvanta
