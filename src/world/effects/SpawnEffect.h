#pragma once

#include <optional>

#include "core/Vector.h"
#include "network/PlayerRef.h"

namespace Orvanta {

class GameObject;
class NetworkObject;
struct EffectData;
struct SkillData;

// Who sends an effect, and from where.
struct EffectOrigin {
    PlayerRef Owner;
    const GameObject* Root = nullptr;  // the owner's runner, in front of whom it appears; none: at its place
    std::optional<Vector3> Place;
    float Angle = 0;  // degrees, by which its row's direction is turned
    const SkillData* Skill = nullptr;
    int SkillLevel = 1;
    int ItemId = 0;  // 0 is none
};

// On the authority. None if it has no template; the log tells of that once.
NetworkObject* SpawnEffect(const EffectData& effect, const EffectOrigin& origin);

}  // namespace Orvanta
