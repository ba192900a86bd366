#include "controls/abilities/AbilityUI.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

// Shows how many parries are left. If there are none, the gauge shows when the next one will be available.
class ParryButtonUI final : public AbilityUI {
    State StateOf(const OVHeroController& runner) const override;
};
REGISTER_COMPONENT(ParryButtonUI)

AbilityUI::State ParryButtonUI::StateOf(const OVHeroController& runner) const {
    const OVHeroController::ParryState parry = runner.GetParryState();
    const bool hasParry = parry.UsableCount > 0;
    // If no parry is left, the gauge shows how soon there will be one.
    const float filledFraction = hasParry ? 1 - parry.RemainingCooldownFraction : parry.RecoveredFraction;
    return {.IsReady = hasParry && parry.RemainingCooldownFraction == 0,
        .Charge = int(filledFraction * 100),
        .Count = parry.UsableCount,
        .ShowsCharge = !hasParry};
}

}  // namespace Orvanta
