#include "foundations/DebugPrint.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "tasks/Waits.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

// Enables or disables the player's control over the runner. If the race hasn't begun yet, waits for its
// start, because the start enables the control and would undo this command.
class ControllableStateCommand final : public LongTutorialAction {
    Task<> Do() override {
        const auto isControlEnabled = [] {
            const OVHeroController* runner = OVHeroController::Local->Get();
            return OV::CurrentPhase() == GamePhase::Running && (!runner || runner->Controllable);
        };
        if (OV::CurrentPhase() <= GamePhase::Countdown) co_await Until(isControlEnabled, WhileExecuted());
        if (OVHeroController* runner = OVHeroController::Local->Get()) {
            runner->Controllable = _controllableState;
            if (_stopAgentImmediately) runner->NetworkCC().InputDirection = Vector2();
        } else {
            DebugPrint::LogWarning("ControllableStateCommand", "Can't find local player's agent.");
        }
    }

    bool _controllableState = true, _stopAgentImmediately = false;
    TEMPLATE_FIELDS(_controllableState, _stopAgentImmediately)
};
REGISTER_COMPONENT(ControllableStateCommand)

}  // namespace Orvanta
