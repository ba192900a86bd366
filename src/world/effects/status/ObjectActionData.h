#pragma once

#include "core/Ref.h"
#include "core/Vector.h"
#include "network/PlayerRef.h"

namespace Orvanta {

class Agent;
class GameObject;
class NetworkRunner;
struct ObjectActionLocalData;

// One application of a buff to an agent.
struct ObjectActionData {
    NetworkId OwnerId;   // the agent that gives the buff, such as an attacker
    NetworkId TargetId;  // the agent that gets the buff
    NetworkId EffectId;  // the OVNetworkEffect that caused it, if any
    int SkillId = 0;
    int SkillLevel = 0;
    int BuffId = 0;
    int StartTick = 0;
    int EndTick = 0;
    Vector3 HitPosition;
    Vector3 Direction;

    // Returns the data of a buff that starts now.
    static ObjectActionData Lasting(float seconds, int buffId, NetworkId target, NetworkId owner = {});

    ObjectActionLocalData ToLocalData(NetworkRunner& runner) const;
};

// An ObjectActionData whose ids are resolved to the objects of this peer.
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

}  // namespace Orvanta
