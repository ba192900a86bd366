#pragma once

#include "core/Vector.h"
#include "network/PlayerRef.h"

namespace Orvanta {

// One application of a buff to an agent.
struct ObjectActionData {
    NetworkId OwnerId;   // the attacker
    NetworkId TargetId;  // who gets the buff
    NetworkId EffectId;  // what caused it
    int SkillId = 0;
    int SkillLevel = 0;
    int BuffId = 0;
    int StartTick = 0;
    int EndTick = 0;
    Vector3 HitPosition;
    Vector3 Direction;
};

// What all peers know of a buff that is in force.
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
};

}  // namespace Orvanta
