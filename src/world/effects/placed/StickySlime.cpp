#include "effects/thrown/Lob.h"
#include "network/TickTimer.h"
#include "objects/GameObject.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

// A slime that is thrown, sticks to the ground where it lands, and hits the first agent that touches it. It
// can't hit its owner for the first seconds.
class StickySlime final : public Lob {
    void Begin() override {
        Lob::Begin();
        Face({Direction().x, 0});
        _ownerImmunityTimer = TickTimer::FromSeconds(Parameter("activation_check_owner_delay"));
    }
    bool OnHit(Agent& target) override {
        const bool isImmune = IsOwner(target) && !_ownerImmunityTimer.Expired();
        return !isImmune && Lob::OnHit(target);
    }
    void End() override {
        if (EffectState == OVEffectState::Destroy) ShowHitEffect(Object().Position());
    }

    TickTimer _ownerImmunityTimer;
};
REGISTER_COMPONENT(StickySlime)

}  // namespace Orvanta
