#include "effects/SpawnEffect.h"

#include <set>

#include "data/effects/EffectData.h"
#include "effects/OVNetworkEffect.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"

namespace Orvanta {

static PerGameInstance<std::set<std::string>> missingTemplates;

NetworkObject* SpawnEffect(const EffectData& effect, const EffectOrigin& origin) {
    NetworkRunner* session = NetworkRunner::Current();
    // Effects that are removed because the session ends must not spawn others.
    if (!session || session->IsEnding()) return nullptr;
    const std::string templateKey = "templates/effects/" + effect.EffectPath;
    if (missingTemplates->contains(templateKey)) return nullptr;
    const Vector3 originPosition = origin.Root ? origin.Root->Position() : origin.Place.value_or(Vector3{});
    bool hasTemplate = false;
    const auto initialize = [&](NetworkObject& object) {  // only called if the template exists
        hasTemplate = true;
        auto* component = object.Object().Get<OVNetworkEffect>();
        if (!component) return;
        // SetData moves the effect from `originPosition` to its final position.
        component->SetData(
            origin.Root, effect.ID, origin.ItemId, origin.SkillLevel, origin.Skill, origin.Place);
        if (origin.Angle != 0) component->SetDirectionFromAngle(origin.Angle);
    };
    NetworkObject* spawned = session->Spawn(templateKey, originPosition, {}, origin.Owner, initialize);
    // Spawn has logged that the template is missing. Don't try this template again, so that the error is
    // logged only once.
    if (!hasTemplate) missingTemplates->insert(templateKey);
    return spawned;
}

}  // namespace Orvanta
