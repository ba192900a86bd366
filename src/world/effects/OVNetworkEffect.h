#pragma once

#include <optional>

#include "core/Vector.h"
#include "network/NetworkBehaviour.h"

namespace Orvanta {

struct SkillData;

// What a skill, an item or a level object sends into the race.
class OVNetworkEffect : public NetworkBehaviour {
public:
    // Before it is spawned. Without a root it needs a place in the world. Item 0 is none, and so is no skill.
    virtual void SetData(const GameObject* root, int effectDataId, int itemId, int skillLevel,
        const SkillData* skill, std::optional<Vector3> worldPosition = {}) = 0;
};

}  // namespace Orvanta
