#include "effects/status/HurtByTouch.h"
#include "level/objects/spawned/OVOnHitboxBase.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

// An object that applies its skill to the first agent that touches it, and then disappears. It also
// disappears when its lifetime is over.
class OVDamageOnTouch final : public OVOnHitboxBase {
    void Spawned() override { _lifeTimer = TickTimer::FromSeconds(_lifeTime); }
    void Tick() override {
        if (HasStateAuthority() && _lifeTimer.Expired()) Runner().Despawn(NetObject());
    }
    bool OnHit(Agent& agent) override {
        HurtByTouch(agent, _collisionSkillId, Object().Position(), agent.GetPlayerRef(),
            Object().GetLayer().Number());
        Runner().Despawn(NetObject());
        return false;  // the object needn't disappear for a while, since it is despawned
    }

    TickTimer _lifeTimer;
    int _collisionSkillId = 0;
    float _lifeTime = 0;  // seconds
    TEMPLATE_FIELDS(_collisionSkillId, _lifeTime)
};
REGISTER_COMPONENT(OVDamageOnTouch)

}  // namespace Orvanta
