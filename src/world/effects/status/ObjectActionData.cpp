/*
 * Creates the record of a buff with its start and end ticks, and resolves the ids in it to objects
 * when an effect needs them.
 */
#include "effects/status/ObjectActionData.h"

#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "network/TickTimer.h"
#include "objects/GameObject.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

ObjectActionData ObjectActionData::Lasting(float seconds, int buffId, NetworkId target, NetworkId owner) {
    ObjectActionData data;
    data.OwnerId = owner;
    data.TargetId = target;
    data.BuffId = buffId;
    // Needs a current runner. Skill, level and positions keep their defaults here; BuffsOfSkill
    // sets the skill and level afterwards.
    data.StartTick = NetworkRunner::Current()->Tick();
    data.EndTick = AfterSeconds(seconds);
    return data;
}

ObjectActionLocalData ObjectActionData::ToLocalData(NetworkRunner& runner) const {
    const NetworkObject* effect = runner.Find(EffectId);
    // A level of 0, which Lasting leaves, becomes 1, while 3 stays 3. IsLocalEffect isn't set, so
    // it stays false.
    return {.Owner = FindAgent(runner, OwnerId),
        .Target = FindAgent(runner, TargetId),
        .EffectObject = effect ? &effect->Object() : nullptr,
        .SkillId = SkillId,
        .SkillLevel = std::max(1, SkillLevel),
        .BuffId = BuffId,
        .StartTick = StartTick,
        .EndTick = EndTick,
        .HitPosition = HitPosition,
        .Direction = Direction};
}

}  // namespace Orvanta
