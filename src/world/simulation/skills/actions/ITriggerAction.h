#pragma once

#include <memory>

#include "core/Ref.h"
#include "objects/Layer.h"

namespace Orvanta {

class GameObject;
class ITriggerAction;
class OVObject;

// What a skill can do to its targets automatically. No skill uses this yet.
enum class SkillTriggerActionType {
    None,
    MakeEffect,
    UpdateTargetStat,
    UpdateBaseHealth,
    AttackTarget,
    OnDeathSuicide,
    OnDeathSpawnMinion,
    OnDeathGetShard,
    Dash,
    Taunt,
};

// The state of an ITriggerAction. So far, the actions only use `owner`, which is the owner of the skill.
struct SkillTriggerData {
    Ref<GameObject> rootTransform;
    LayerMask layerMask;
    int currentTriggerCount = 0;
    float currentTriggerTime = 0;
    std::shared_ptr<ITriggerAction> triggerAction;
    Ref<OVObject> owner, target;

    void Reset() {
        currentTriggerCount = 0;
        currentTriggerTime = 0;
    }
};

class ITriggerAction {
public:
    virtual ~ITriggerAction() = default;
    virtual bool Action(OVObject& target) = 0;
    virtual void Update() = 0;
};

class ITriggerActionBuilder {
public:
    virtual ~ITriggerActionBuilder() = default;
    virtual std::unique_ptr<ITriggerAction> Build(SkillTriggerData& data) const = 0;
};

}  // namespace Orvanta
