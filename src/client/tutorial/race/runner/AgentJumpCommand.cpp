/*
 * Makes the player's runner jump without any input from the player, and does nothing if there is
 * no runner.
 */
#include "simulation/hero/OVHeroController.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

class AgentJumpCommand final : public TutorialAction {
    void Do() override {
        if (OVHeroController* runner = OVHeroController::Local->Get()) runner->UseJump();
    }
};
REGISTER_COMPONENT(AgentJumpCommand)

}  // namespace Orvanta
