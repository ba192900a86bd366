#include <cmath>

#include "level/objects/TutorialTrigger.h"
#include "objects/GameObject.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "tasks/Waits.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

// Starts a lesson at the trigger area with this number. If the runner is far away, moves it there. That is
// the case when a player continues with a lesson after closing the game.
class BeginAtTriggerCommand final : public LongTutorialAction {
    Task<> Do() override {
        const Vector3 triggerPosition = TutorialTrigger::Get(_triggerNumber).Object().Position();
        const auto canRun = [] {
            return OV::CurrentPhase() == GamePhase::Running && *OVHeroController::Local;
        };
        if (!canRun()) co_await Until(canRun, WhileExecuted());
        constexpr float maxDistance = 6;  // cells
        OVHeroController& runner = **OVHeroController::Local;
        const float distance = std::abs(triggerPosition.x - runner.Object().Position().x);
        if (distance > maxDistance) runner.NetworkCC().Teleport(triggerPosition);
    }

    int _triggerNumber = 1;
    TEMPLATE_FIELDS(_triggerNumber)
};
REGISTER_COMPONENT(BeginAtTriggerCommand)

}  // namespace Orvanta
