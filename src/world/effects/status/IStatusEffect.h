#pragma once

#include "core/Ref.h"
#include "effects/status/NetworkActionData.h"

namespace Orvanta {

class Agent;
class GameObject;
class NetworkRunner;
struct BuffData;

// The same application as this peer resolves it.
struct ObjectActionLocalData {
    Ref<Agent> Owner;
    Ref<Agent> Target;
    Ref<GameObject> EffectObject;
    int SkillId = 0;
    int SkillLevel = 1;
    int BuffId = 0;
    int StartTick = 0;
    int EndTick = 0;
    bool IsLocalEffect = false;
    Vector3 HitPosition;
    Vector3 Direction;
};

// A buff in force on one agent. It lives where it was applied: on the authority.
class IStatusEffect {
public:
    virtual ~IStatusEffect() = default;

    virtual void Init(NetworkRunner& runner, const ObjectActionLocalData& data) = 0;
    virtual void Activate() = 0;
    virtual void Deactivate() = 0;  // comes twice for one that expired
    virtual bool Expired() const = 0;
    virtual bool ShouldMove() const = 0;
    virtual bool IsBlockStatusEffect(const BuffData& toBlock) const = 0;
    virtual bool IsBlockDamage() const = 0;
    virtual void OnBlockStatusOrDamage(int targetLayer, PlayerRef target) = 0;
    virtual void FixedUpdateNetwork() = 0;  // every tick
    virtual const ObjectActionLocalData& Data() const = 0;
    virtual bool Resurrect() { return false; }  // whether it keeps an agent from dying who has no health left
};

}  // namespace Orvanta
