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
            const OVHeroController* runner = OVHeroController::Local->Get();
            return OV::CurrentPhase() == GamePhase::Running && runner && runner->Controllable;
        };
        if (!canRun()) co_await Until(canRun, WhileExecuted());
        constexpr float maxDistance = 6;  // cells
        OVHeroController& runner = **OVHeroController::Local;
        const float distance = std::abs(triggerPosition.x - runner.Object().Position().x);
        if (distance <= maxDistance) co_return;
        runner.NetworkCC().Teleport(triggerPosition);
        // The next command may pause the race. Before that, the camera must catch up with the runner, and the
        // sign of the lesson must unfold. Until then, the player can't steer the runner away.
        constexpr double arrivalSeconds = 0.6;
        runner.Controllable = false;
        runner.NetworkCC().InputDirection = Vector2();
        co_await Delay(arrivalSeconds, WhileExecuted());
        if (OVHeroController* arrivedRunner = OVHeroController::Local->Get())
            arrivedRunner->Controllable = true;
    }

    int _triggerNumber = 1;
    TEMPLATE_FIELDS(_triggerNumber)
};
REGISTER_COMPONENT(BeginAtTriggerCommand)

}  // namespace Orvanta
