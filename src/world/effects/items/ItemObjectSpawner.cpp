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

// Spawns the effects of an item that is used. If one can't be spawned, skips the others.
void ItemObjectSpawner::OnEvent(const ItemObjectEvent& event) {
    const ItemData* item = DataManager::Items.Find(event.ItemID);
    if (!item || !IsValid() || !HasStateAuthority()) return;
    const SkillData* skill = DataManager::Skills.Find(item->SkillID);
    for (const int id : item->EffectIds) {
        const EffectData* effect = DataManager::EffectData.Find(id);
        if (!effect) return;
        const NetworkObject* spawned = SpawnEffect(*effect, {.Owner = event.Owner,
                                                                .Root = event.Origin,
                                                                .Skill = skill,
                                                                .SkillLevel = event.ItemLevel,
                                                                .ItemId = item->ID});
        if (!spawned) return;
        // All effects together cost one use: the first call makes the item cool down, and during the cooldown
        // DecreaseItemCount does nothing.
        if (OVHeroController* owner = AgentManager::Get(event.Owner)) owner->DecreaseItemCount();
    }
}

}  // namespace Orvanta
