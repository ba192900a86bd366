#include "collision/Collider.h"
#include "data/effects/EffectData.h"
#include "effects/OVNetworkEffect.h"
#include "objects/GameObject.h"
#include "show/Visual.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

// A bolt of lightning that charges while it follows its owner, and then hits all agents ahead. It keeps the
// direction in which the owner looked at the start.
class Lightning final : public OVNetworkEffect {
    void Move() override {
        if (const Agent* owner = Owner())
            Object().SetPosition(owner->Object().Position() + TableRow().Position);
        Object().Get<BoxCollider>()->SetEnabled(IsCharged());
    }
    void Render() override {
        Visual& bolt = *Object().GetInChildren<Visual>();
        if (const Agent* owner = Owner())
            bolt.Object().SetPosition(owner->EffectTransform().Position() + TableRow().Position);
        bolt.Set("strikes", IsCharged() ? 1.f : 0.f);
    }
    bool IsCharged() const {
        const float timeAfterCharging = TableRow().LifeTime - _chargeTime;
        return LifeTimer->Running() && LifeTimer->RemainingSeconds() <= timeAfterCharging;
    }

    float _chargeTime = 2;  // seconds
    TEMPLATE_FIELDS(_chargeTime)
};
REGISTER_COMPONENT(Lightning)

}  // namespace Orvanta
