#pragma once

#include "simulation/skills/SkillTrigger.h"

// Automatic actions for skills. They are unfinished: no skill uses them, and they don't affect their targets
// yet. To register an action in SkillTrigger::ActionBuilders, call its Build function:
//
//     TriggerDash::Builder::Build();

namespace Orvanta {

template <class Self, SkillTriggerActionType Type>
class TriggerAction : public ITriggerAction {
public:
    explicit TriggerAction(SkillTriggerData& data) : _triggerData(data) {}

    bool Action(OVObject&) override { return true; }
    void Update() override {}

    class Builder final : public ITriggerActionBuilder {
    public:
        std::unique_ptr<ITriggerAction> Build(SkillTriggerData& data) const override {
            return std::make_unique<Self>(data);
        }
        static void Build() { (*SkillTrigger::ActionBuilders)[Type] = std::make_unique<Builder>(); }
    };

protected:
    SkillTriggerData& _triggerData;
};

using ActionType = SkillTriggerActionType;

struct TriggerMakeEffect final : TriggerAction<TriggerMakeEffect, ActionType::MakeEffect> {
    using TriggerAction::TriggerAction;
};
struct TriggerUpdateTargetStat final : TriggerAction<TriggerUpdateTargetStat, ActionType::UpdateTargetStat> {
    using TriggerAction::TriggerAction;
};
struct TriggerAttackTarget final : TriggerAction<TriggerAttackTarget, ActionType::AttackTarget> {
    using TriggerAction::TriggerAction;
};
struct TriggerOnDeath final : TriggerAction<TriggerOnDeath, ActionType::OnDeathGetShard> {
    using TriggerAction::TriggerAction;
};
struct TriggerTaunt final : TriggerAction<TriggerTaunt, ActionType::Taunt> {
    using TriggerAction::TriggerAction;
};

// A dash towards _scanTarget, which is cleared when the skill's owner is near it. The owner isn't moved yet.
class TriggerDash final : public TriggerAction<TriggerDash, ActionType::Dash> {
public:
    using TriggerAction::TriggerAction;
    void Update() override;

    Ref<OVObject> _scanTarget;

private:
    static constexpr float MINIMUM_TARGET_DISTANCE = 2;
};

}  // namespace Orvanta
