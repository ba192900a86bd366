#include "level/objects/spawned/OVOnHitboxBase.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

// A box that gives a random item to a runner who carries none.
class OVItemBox final : public OVOnHitboxBase {
    bool OnHit(Agent& agent) override {
        auto* hero = dynamic_cast<OVHeroController*>(&agent);
        if (!hero || hero->FullItem()) return false;
        constexpr int randomItem = 0, itemLevel = 1;
        hero->AcquireItem(randomItem, itemLevel);
        return true;
    }
};
REGISTER_COMPONENT(OVItemBox)

}  // namespace Orvanta
