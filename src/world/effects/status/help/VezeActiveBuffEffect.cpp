#include "effects/status/BaseStatusEffect.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

// The buff that Veze has during his storm. It ends shortly after he has landed, or when its time is over. At
// its end, it also removes the storm, which is a VezeActiveSkillEffect.
class VezeActiveBuffEffect final : public BaseStatusEffect {
    void Begin() override { Target().NetworkCC().Velocity = {}; }
    void Tick() override {
        if (_hasLanded || !Owner() || !Owner()->IsGrounded()) return;
        _hasLanded = true;
        constexpr float timeAfterLanding = 0.05f;  // seconds
        ExpireAfter(timeAfterLanding);
    }
    void End() override {
        const Ref<GameObject>& effect = Data().EffectObject;
        if (effect) Runner().Despawn(effect->Get<NetworkObject>());
    }

    bool _hasLanded = false;
};
REGISTER_STATUS_EFFECT(VezeActiveBuffEffect, BuffType::VezeActiveBuff)

}  // namespace Orvanta
