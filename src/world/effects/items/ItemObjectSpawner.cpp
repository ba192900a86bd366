#include "effects/items/ItemObjectSpawner.h"

#include "data/effects/EffectData.h"
#include "data/items/ItemData.h"
#include "data/skills/SkillData.h"
#include "effects/SpawnEffect.h"
#include "match/players/AgentManager.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

REGISTER_COMPONENT(ItemObjectSpawner)

// Returns null if the effect can't be spawned.
static const NetworkObject* SpawnItemEffect(
    int effectId, const ItemData& item, const ItemObjectEvent& event) {
    const EffectData* effect = DataManager::EffectData.Find(effectId);
    if (!effect) return nullptr;
    return SpawnEffect(*effect, {.Owner = event.Owner,
                                    .Root = event.Origin,
                                    .Skill = DataManager::Skills.Find(item.SkillID),
                                    .SkillLevel = event.ItemLevel,
                                    .ItemId = item.ID});
}

// Spawns the effects of an item that is used. If one can't be spawned, skips those after it.
void ItemObjectSpawner::OnEvent(const ItemObjectEvent& event) {
    const ItemData* item = DataManager::Items.Find(event.ItemID);
    if (!item || !IsValid() || !HasStateAuthority()) return;
    for (const int effectId : item->EffectIds) {
        if (!SpawnItemEffect(effectId, *item, event)) return;
        // An item with several effects loses only one use, because DecreaseItemCount ignores all calls after
        // the first one until the item has cooled down.
        if (OVHeroController* owner = AgentManager::Get(event.Owner)) owner->DecreaseItemCount();
    }
}

}  // namespace Orvanta
