#include "effects/status/BaseStatusEffect.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

// Ends just after its owner has landed, and the skill's effect that gave it with it.
class VezeActiveBuffEffect final : public BaseStatusEffect {
    void Begin() override { Target().NetworkCC().Velocity = {}; }
    void Tick() override {
        if (_hasLanded || !Owner() || !Owner()->IsGrounded()) return;
        _hasLanded = true;
        LastFor(0.05f);
    }
    void End() override {
        const Ref<GameObject>& effect = Data().EffectObject;
        if (effect) Runner().Despawn(effect->Get<NetworkObject>());
    }

    bool _hasLanded = false;
};
REGISTER_STATUS_EFFECT(VezeActiveBuffEffect, BuffType::VezeActiveBuff)

}  // namespace Orvanta
