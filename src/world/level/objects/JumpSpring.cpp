/*
 * Launches a touching agent upwards at the speed that the map sets, and plays the spring's
 * animation.
 */
#include <algorithm>

#include "animation/Animator.h"
#include "level/format/InteractionSaves.h"
#include "level/objects/PlatformObject.h"
#include "objects/GameObject.h"
#include "simulation/actor/Agent.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

// A spring that throws runners upwards when they step on it.
class JumpSpring final : public PlatformObject, public IFromInteractionSave<UserJumpSpringSave> {
    void SetUserData(const UserJumpSpringSave& save) override {
        constexpr float maxVelocity = 100;
        // A saved velocity of 250 becomes 100, while 30 stays 30.
        _velocity = std::min(save.Velocity, maxVelocity);
        SetLength(save.Length);
    }
    void OnTriggerStay(Collider& other) override;

    float _velocity = 1;  // upwards, in cells a second
};
REGISTER_COMPONENT(JumpSpring)

void JumpSpring::OnTriggerStay(Collider& other) {
    Agent* agent = AgentOf(other);
    // Skips agents that are already jumping, so that lasting contact doesn't trigger the spring
    // again during a jump.
    if (!agent || agent->MovementState == MovementStates::Jumping) return;
    Object().GetInChildren<Animator>()->SetTrigger("Jump");
    // The animation starts before this check, so it also plays where the agent isn't simulated.
    if (!IsSimulatedHere(*agent)) return;
    ReleaseWire(*agent);
    // Keeps the sideways speed but replaces the vertical one, so a fast fall doesn't weaken the
    // launch.
    agent->NetworkCC().Velocity = {agent->Velocity().x, _velocity};
    agent->NetworkCC().ForceJump();
}

}  // namespace Orvanta
