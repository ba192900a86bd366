#include "controls/abilities/AbilityUI.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

// Shows how many parries are left. The gauge shows when the runner can parry again: after each parry, there
// is a cooldown, and if no parries are left, the runner must wait for the next one.
class ParryButtonUI final : public AbilityUI {
    State StateOf(const OVHeroController& runner) const override;
};
REGISTER_COMPONENT(ParryButtonUI)

AbilityUI::State ParryButtonUI::StateOf(const OVHeroController& runner) const {
    const OVHeroController::ParryState parry = runner.GetParryState();
    const bool hasParry = parry.UsableCount > 0;
    if (!hasParry) return {.Charge = int(parry.ProgressToNextParry * 100), .ShowsCharge = true};
    const float elapsedCooldownFraction = 1 - parry.RemainingCooldownFraction;
    return {.IsReady = parry.RemainingCooldownFraction == 0,
        .Charge = int(elapsedCooldownFraction * 100),
        .Count = parry.UsableCount};
}

}  // namespace Orvanta
