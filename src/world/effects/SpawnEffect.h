#pragma once

#include <optional>

#include "core/Vector.h"
#include "network/PlayerRef.h"

namespace Orvanta {

class GameObject;
class NetworkObject;
struct EffectData;
struct SkillData;

// The owner of a new effect, the place where it appears, and the skill or item that creates it.
struct EffectOrigin {
    PlayerRef Owner;
    // The effect appears at its table row's offset from this object or, if Root is null, from Place.
    const GameObject* Root = nullptr;
    std::optional<Vector3> Place;
    float Angle = 0;  // degrees by which the direction in the effect's table row is turned
    const SkillData* Skill = nullptr;
    int SkillLevel = 1;
    int ItemId = 0;  // 0 if no item creates it
};

// Spawns an effect. Call it on the authority. Returns null if there is no session or the session is ending,
// if the effect disappears at once, or if its template is missing. A missing template is logged only once.
NetworkObject* SpawnEffect(const EffectData& effect, const EffectOrigin& origin);

}  // namespace Orvanta
