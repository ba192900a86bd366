#include "effects/SpawnEffect.h"

#include <set>

#include "data/effects/EffectData.h"
#include "effects/OVNetworkEffect.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"

namespace Orvanta {

static const PerGame<std::set<std::string>> withoutTemplate;

NetworkObject* SpawnEffect(const EffectData& effect, const EffectOrigin& origin) {
    NetworkRunner* session = NetworkRunner::Current();
    // Effects that end with the session don't spawn others.
    if (!session || session->IsEnding()) return nullptr;
    const std::string prefab = "templates/effects/" + effect.EffectPath;
    if (withoutTemplate->contains(prefab)) return nullptr;
    const Vector3 place = origin.Root ? origin.Root->Position() : origin.Place.value_or(Vector3{});
    NetworkObject* spawned = session->Spawn(prefab, place, {}, origin.Owner, [&](NetworkObject& object) {
        auto* made = object.Object().Get<OVNetworkEffect>();
        if (!made) return;
        made->SetData(origin.Root, effect.ID, origin.ItemId, origin.SkillLevel, origin.Skill, origin.Place);
        if (origin.Angle != 0) made->SetDirectionFromAngle(origin.Angle);
    });
    if (!spawned) withoutTemplate->insert(prefab);
    return spawned;
}

}  // namespace Orvanta
