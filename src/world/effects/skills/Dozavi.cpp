#include "effects/OVNetworkEffect.h"

namespace Orvanta {

// The ram runs on, and through everybody.
class DozaviActiveSkillEffect final : public OVNetworkEffect {
    void Begin() override {
        BuffOwner();
        BoostOwner();
    }
    bool OnHit(Agent& target) override {
        HitWithSkill(target);
        return true;
    }
};
REGISTER_COMPONENT(DozaviActiveSkillEffect)

}  // namespace Orvanta
