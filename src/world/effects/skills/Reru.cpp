#include "effects/OVNetworkEffect.h"
#include "objects/GameObject.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

// A whirlwind around Reru. It throws each agent that touches it into the air, but only once.
class ReruActiveSkillB final : public OVNetworkEffect {
    void AdjustLook() override { Object().SetLocalScale(Vector3::One() * Parameter("effect_scale")); }
    void Begin() override { GiveBuffsToOwner(); }
};
REGISTER_COMPONENT(ReruActiveSkillB)

}  // namespace Orvanta
