/*
 * Makes the player's runner use its item without any input from the player, or does nothing
 * without a runner.
 */
#include "simulation/hero/OVHeroController.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

class AgentUseItemCommand final : public TutorialAction {
    void Do() override {
        if (OVHeroController* runner = OVHeroController::Local->Get()) runner->UseItem();
    }
};
REGISTER_COMPONENT(AgentUseItemCommand)

}  // namespace Orvanta
