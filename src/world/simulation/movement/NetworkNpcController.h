#pragma once

#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

class BaseNpc;

// Moves a creature like a runner, but where its BaseNpc wants to go, and without the rules for walls and slopes. The
// creature calls Run() in each tick of the authority.
class NetworkNpcController final : public OVNetworkCharacterController {
public:
    // Where the last move touched something.
    Orvanta::CollisionFlags CollisionFlags = Orvanta::CollisionFlags::None;

    void Reset() override;
    bool BeginJump() override;
    void ForceJump() override;

private:
    void OnCreated() override;
    void Move() override;
    void EndJump() override {}  // its states do
    void OnVelocityChanged() override {}

    Stride BeginStride() const;
    void FindGround();

    Ref<BaseNpc> _npc;
};

}  // namespace Orvanta
