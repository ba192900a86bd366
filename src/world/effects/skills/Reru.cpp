#include "effects/OVNetworkEffect.h"
#include "objects/GameObject.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

// Whirls around him, and throws everybody up once.
class ReruActiveSkillB final : public OVNetworkEffect {
    void Show() override { Object().SetLocalScale(Vector3::One() * Parameter("effect_scale")); }
    void Begin() override { BuffOwner(); }
};
REGISTER_COMPONENT(ReruActiveSkillB)

}  // namespace Orvanta
