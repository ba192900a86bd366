#include "simulation/hero/OVHeroController.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

class AgentJumpCommand final : public TutorialCommand {
    void Execute() override {
        TutorialCommand::Execute();
        if (OVHeroController* runner = OVHeroController::Local->Get()) runner->UseJump();
        SetIsCompleted(true);
    }
};
REGISTER_COMPONENT(AgentJumpCommand)

}  // namespace Orvanta
