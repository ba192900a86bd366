#include "effects/items/ItemObjectSpawner.h"

#include "data/effects/EffectData.h"
#include "data/items/ItemData.h"
#include "data/skills/SkillData.h"
#include "effects/OVNetworkEffect.h"
#include "match/players/AgentManager.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

REGISTER_COMPONENT(ItemObjectSpawner)

// The first effect that can't be spawned ends it; the log tells why.
void ItemObjectSpawner::OnEvent(const ItemObjectEvent& event) {
    const ItemData* item = DataManager::Items.Find(event.ItemID);
    if (!item || !IsValid() || !HasStateAuthority()) return;
    const SkillData* skill = DataManager::Skills.Find(item->SkillID);
    for (const int id : item->EffectIds) {
        const EffectData* effect = DataManager::EffectData.Find(id);
        if (!effect) return;
        const NetworkObject* spawned = Runner().Spawn("templates/" + effect->EffectPath,
            event.Origin->Position(), effect->FollowRootRotation ? event.Origin->Rotation() : Quaternion(),
            event.Owner, [&](NetworkObject& object) {
                if (auto* made = object.Object().Get<OVNetworkEffect>())
                    made->SetData(event.Origin, id, item->ID, event.ItemLevel, skill);
            });
        if (!spawned) return;
        if (OVHeroController* owner = AgentManager::Get(event.Owner)) owner->DecreaseItemCount();
    }
}

}  // namespace Orvanta
