#pragma once

#include "effects/status/ObjectActionData.h"

namespace Orvanta {

class Agent;
class GameObject;

// What all peers know of a buff that is in force, and how each of them shows it.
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

    // Answers the object that it shows, if any, for the end of the buff.
    GameObject* ActiveEffect(NetworkRunner& runner) const;
    void DeActiveObject(GameObject* shown, NetworkRunner& runner) const;

private:
    void GiveHitFeedback(const NetworkRunner& runner, const Agent& target) const;
    void TellAttacker(const NetworkRunner& runner) const;
};

// Being hit by a skill refills the gauge of whoever was hit.
void SkillRecoveryOnHit(PlayerRef player, int skillId);

}  // namespace Orvanta
