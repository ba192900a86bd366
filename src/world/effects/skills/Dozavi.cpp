#include "effects/OVNetworkEffect.h"

namespace Orvanta {

// Dozavi's skill: a boost with which the runner runs through others and hits them.
class DozaviActiveSkillEffect final : public OVNetworkEffect {
    void Begin() override {
        GiveBuffsToOwner();
        BoostOwner();
    }
    bool OnHit(Agent& target) override {
        HitWithSkill(target);
        return true;
    }
};
REGISTER_COMPONENT(DozaviActiveSkillEffect)

}  // namespace Orvanta
