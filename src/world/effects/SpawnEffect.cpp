#include "effects/SpawnEffect.h"

#include <set>

#include "data/effects/EffectData.h"
#include "effects/OVNetworkEffect.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"

namespace Orvanta {

// The effects that couldn't be spawned. They aren't tried again, so that each is logged only once.
static const PerGame<std::set<std::string>> missingTemplates;

NetworkObject* SpawnEffect(const EffectData& effect, const EffectOrigin& origin) {
    NetworkRunner* session = NetworkRunner::Current();
    // Effects that are removed because the session ends must not spawn others.
    if (!session || session->IsEnding()) return nullptr;
    const std::string templateKey = "templates/effects/" + effect.EffectPath;
    if (missingTemplates->contains(templateKey)) return nullptr;
    const Vector3 position = origin.Root ? origin.Root->Position() : origin.Place.value_or(Vector3{});
    NetworkObject* spawned =
        session->Spawn(templateKey, position, {}, origin.Owner, [&](NetworkObject& object) {
            auto* component = object.Object().Get<OVNetworkEffect>();
            if (!component) return;
            component->SetData(
                origin.Root, effect.ID, origin.ItemId, origin.SkillLevel, origin.Skill, origin.Place);
            if (origin.Angle != 0) component->SetDirectionFromAngle(origin.Angle);
        });
    if (!spawned) missingTemplates->insert(templateKey);
    return spawned;
}

}  // namespace Orvanta
