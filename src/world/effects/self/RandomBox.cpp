#include "core/Random.h"
#include "effects/OVNetworkEffect.h"
#include "match/players/AgentManager.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

// A box that opens when its lifetime is over. If its owner carries no item then, the owner gets one of
// `_randomItemIds`.
class RandomBox final : public OVNetworkEffect {
    void End() override {
        OVHeroController* owner = AgentManager::Get(OwnerPlayer());
        const bool isOpened = EffectState == OVEffectState::Expired;
        if (!isOpened || !HasStateAuthority() || !owner || _randomItemIds.empty()) return;
        const bool hasItem = owner->FullItem();
        if (!hasItem) owner->AcquireItem(RulesRandom().Pick(_randomItemIds), NetworkData->SkillLevel);
    }

    std::vector<int> _randomItemIds;
    TEMPLATE_FIELDS(_randomItemIds)
};
REGISTER_COMPONENT(RandomBox)

}  // namespace Orvanta
