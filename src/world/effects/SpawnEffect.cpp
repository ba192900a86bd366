#include "effects/SpawnEffect.h"

#include <set>

#include "data/effects/EffectData.h"
#include "effects/OVNetworkEffect.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"

namespace Orvanta {

static const PerGame<std::set<std::string>> failedTemplates;

NetworkObject* SpawnEffect(const EffectData& effect, const EffectOrigin& origin) {
    NetworkRunner* session = NetworkRunner::Current();
    // Effects that are removed because the session ends must not spawn others.
    if (!session || session->IsEnding()) return nullptr;
    const std::string templateKey = "templates/effects/" + effect.EffectPath;
    if (failedTemplates->contains(templateKey)) return nullptr;
    const Vector3 originPosition = origin.Root ? origin.Root->Position() : origin.Place.value_or(Vector3{});
    NetworkObject* spawned =
        session->Spawn(templateKey, originPosition, {}, origin.Owner, [&](NetworkObject& object) {
            auto* component = object.Object().Get<OVNetworkEffect>();
            if (!component) return;
            // SetData also moves the effect from the position of its origin to its own.
            component->SetData(
                origin.Root, effect.ID, origin.ItemId, origin.SkillLevel, origin.Skill, origin.Place);
            if (origin.Angle != 0) component->SetDirectionFromAngle(origin.Angle);
        });
    // Spawn has logged the error. Don't try this template again, so that it is logged only once.
    if (!spawned) failedTemplates->insert(templateKey);
    return spawned;
}

}  // namespace Orvanta
