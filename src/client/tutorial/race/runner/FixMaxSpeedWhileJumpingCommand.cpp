/*
 * Overwrites the runner's horizontal velocity in each frame of a jump. A coroutine does the work,
 * while `_finishImmediately` decides whether the command completes at its start or at the landing.
 */
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "simulation/stats/StatsStorage.h"
#include "tasks/Waits.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

// Keeps the runner at its maximum speed in the air until it lands, whatever the player does.
class FixMaxSpeedWhileJumpingCommand final : public TutorialCommand {
    void Execute() override {
        TutorialCommand::Execute();
        SetMaxSpeedAsync();
        if (_finishImmediately) SetIsCompleted(true);
    }

    Task<> SetMaxSpeedAsync() {
        const CancelToken cancel = WhileExecuted();
        // The runner may disappear during a wait, so this is a Ref that is checked again after
        // each one.
        const Ref<OVHeroController> runner = *OVHeroController::Local;
        const float airMaxSpeed = runner ? runner->Stats().GetValue(StatType::AirMaxSpeed) : 0;
        // Without this wait, a runner that is still on the ground would skip the loop below.
        if (_awaitJumping) co_await Until([runner] { return !runner || !runner->IsGrounded(); }, cancel);
        while (runner && !runner->IsGrounded()) {
            Vector3 velocity = runner->Velocity();
            // The sign comes from the facing direction: with a maximum of 12 and a forward x of
            // -1, the velocity is -12. The vertical part stays as it is, so the runner still rises
            // and falls.
            velocity.x = airMaxSpeed * runner->Object().Forward().x;
            runner->NetworkCC().Velocity = velocity;
            co_await NextFrame(cancel);
        }
        if (runner && _stopAgentOnGround) runner->NetworkCC().Velocity = Vector3();
        if (!_finishImmediately) SetIsCompleted(true);
    }

    bool _awaitJumping = false, _finishImmediately = false, _stopAgentOnGround = false;
    TEMPLATE_FIELDS(_awaitJumping, _finishImmediately, _stopAgentOnGround)
};
REGISTER_COMPONENT(FixMaxSpeedWhileJumpingCommand)

}  // namespace Orvanta
