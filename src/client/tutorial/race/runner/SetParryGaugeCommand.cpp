/*
 * Sets the parry gauge of the local runner to a configurable value, 100 by default. Without a
 * runner it does nothing.
 */
#include "simulation/hero/OVHeroController.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

class SetParryGaugeCommand final : public TutorialAction {
    void Do() override {
        if (OVHeroController* runner = OVHeroController::Local->Get()) runner->ParryGauge = _parryGaugeToSet;
    }

    float _parryGaugeToSet = 100;
    TEMPLATE_FIELDS(_parryGaugeToSet)
};
REGISTER_COMPONENT(SetParryGaugeCommand)

}  // namespace Orvanta
