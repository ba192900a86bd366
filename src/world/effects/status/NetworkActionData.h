#pragma once

#include "effects/status/ObjectActionData.h"

namespace Orvanta {

class Agent;
class GameObject;

// The part of an active buff that is replicated, so that each peer can show the buff.
struct NetworkActionData {
    NetworkId OwnerId;
    NetworkId TargetId;
    int32_t SkillId = 0;
    int32_t BuffId = 0;

    NetworkActionData() = default;
    explicit NetworkActionData(const ObjectActionData& data)
        : OwnerId(data.OwnerId),
          TargetId(data.TargetId),
          SkillId(data.SkillId),
          BuffId(data.BuffId) {}

    // Shows the buff at its beginning. Returns the visible object, or null if there is none.
    GameObject* ActiveEffect(NetworkRunner& runner) const;
    // Hides the buff when it ends. `shown` is the object that ActiveEffect has returned.
    void DeActiveObject(GameObject* shown, NetworkRunner& runner) const;
};

// Adds the skill's `skill_recovery_on_hit` to the skill gauge of a player who was hit by it.
void SkillRecoveryOnHit(PlayerRef player, int skillId);

}  // namespace Orvanta
