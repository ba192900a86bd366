#pragma once

#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

class BaseNpc;

// Moves a creature like a runner, but without the rules for walls and slopes. The creature sets
// InputDirection, and calls Run() in each tick on the authority.
class NetworkNpcController final : public OVNetworkCharacterController {
public:
    // The sides on which the creature touched something in the last move.
    Orvanta::CollisionFlags CollisionFlags = Orvanta::CollisionFlags::None;

    void Reset() override;
    bool BeginJump() override;
    void ForceJump() override;

private:
    void OnCreated() override;
    void Move() override;
    void EndJump() override {}  // the creature's state machine ends jumps
    void OnVelocityChanged() override {}

    StepState BeginStep() const;
    void UpdateGrounded();

    Ref<BaseNpc> _npc;
};

}  // namespace Orvanta
