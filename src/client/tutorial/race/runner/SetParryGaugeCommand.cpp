#include "simulation/hero/OVHeroController.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

class SetParryGaugeCommand final : public TutorialCommand {
    void Execute() override {
        TutorialCommand::Execute();
        if (OVHeroController* runner = OVHeroController::Local->Get()) runner->ParryGauge = _parryGaugeToSet;
        SetIsCompleted(true);
    }

    float _parryGaugeToSet = 100;
    TEMPLATE_FIELDS(_parryGaugeToSet)
};
REGISTER_COMPONENT(SetParryGaugeCommand)

}  // namespace Orvanta
