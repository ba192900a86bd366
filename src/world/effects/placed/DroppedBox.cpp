#include "effects/OVNetworkEffect.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

// An item box that a creature has dropped. The first runner without an item gets a random one from it.
class DropItemBox final : public OVNetworkEffect {
    bool OnHit(Agent& target) override {
        constexpr int randomItem = 0, level = 1;
        auto* hero = dynamic_cast<OVHeroController*>(&target);
        const bool hasItem = hero && hero->FullItem();
        if (!hero || hasItem) return false;
        hero->AcquireItem(randomItem, level);
        Finish(OVEffectState::Hit);
        return true;
    }
    void End() override {
        if (EffectState == OVEffectState::Hit) ShowEndEffect();
    }
};
REGISTER_COMPONENT(DropItemBox)

}  // namespace Orvanta
