#include "simulation/hero/OVHeroController.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

class AgentUseItemCommand final : public TutorialCommand {
    void Execute() override {
        TutorialCommand::Execute();
        if (OVHeroController* runner = OVHeroController::Local->Get()) runner->UseItem();
        SetIsCompleted(true);
    }
};
REGISTER_COMPONENT(AgentUseItemCommand)

}  // namespace Orvanta
