/*
 * Checks the runner once per frame and triggers a single text event as soon as it slides. If it is
 * already sliding when the command starts, there is no wait.
 */
#include "match/hud/WorldEffectTextUIEvent.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "tasks/Waits.h"
#include "tutorial/TutorialCommand.h"
#include "tutorial/ui/TextKey.h"

namespace Orvanta {

// Waits until the runner slides down a slope, and then shows a text above the runner.
class AnnounceOnSlopeCommand final : public LongTutorialAction {
    // A missing runner counts as not sliding, so the wait goes on. The negative vertical speed
    // rules out running up a slope.
    static bool IsSliding() {
        const OVHeroController* runner = OVHeroController::Local->Get();
        return runner && runner->IsGrounded() && runner->Velocity().y < 0 && runner->NetworkCC().OnSlope();
    }
    Task<> Do() override {
        const CancelToken cancel = WhileExecuted();
        while (!IsSliding()) co_await NextFrame(cancel);
        // Needs no null check: the loop ends only when IsSliding has just found a runner, and
        // nothing is awaited in between.
        const Vector3 runnerPosition = (*OVHeroController::Local)->Object().Position();
        constexpr Color cyan{0, 1, 1};
        constexpr float duration = 1;  // second
        WorldEffectTextUIEvent::Trigger(WorldEffectTextUIEvent::E::Show, runnerPosition + _textPositionOffset,
            LocalizationManager::Get(_localizeKeyOnSuccess.Value), cyan, duration);
    }

    TextKey _localizeKeyOnSuccess;
    Vector3 _textPositionOffset{0, 2};
    TEMPLATE_FIELDS(_localizeKeyOnSuccess, _textPositionOffset)
};
REGISTER_COMPONENT(AnnounceOnSlopeCommand)

}  // namespace Orvanta
