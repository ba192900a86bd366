#include "effects/status/BaseStatusEffect.h"

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>

#include "data/buffs/BuffData.h"
#include "data/skills/SkillLevelData.h"
#include "foundations/Parameters.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

// ------------------------------------------------------------------------------------------------- lifecycle

void BaseStatusEffect::Init(NetworkRunner& runner, const ObjectActionLocalData& data) {
    _runner = &runner;
    _data = data;
    _buffData = DataManager::Buffs.Find(data.BuffId);
}

void BaseStatusEffect::Activate() {
    if (!_data.Target) return Deactivate();
    _expirationTimer = {_data.EndTick};
    Begin();
}

void BaseStatusEffect::Deactivate() {
    if (std::exchange(_hasEnded, true) || !_data.Target) return;
    End();
}

void BaseStatusEffect::FixedUpdateNetwork() {
    if (!Expired()) return Tick();
    _isExpired = true;
    Deactivate();
}

// -------------------------------------------------------------------------------------- what the buff blocks

bool BaseStatusEffect::ShouldMove() const {
    return !_buffData || !_buffData->IsBlockInput;
}

bool BaseStatusEffect::IsBlockStatusEffect(const BuffData& toBlock) const {
    if (!_buffData || _buffData->Priority < toBlock.Priority) return false;
    return (_buffData->Role == BuffRole::Shield && toBlock.Role == BuffRole::Harm) ||
           std::ranges::find(_buffData->BlockTypes, toBlock.Type) != _buffData->BlockTypes.end();
}

bool BaseStatusEffect::IsBlockDamage() const {
    return _buffData && _buffData->IsBlockDamage;
}

void BaseStatusEffect::OnBlockNpc() {
    if (Agent* owner = Owner())
        owner->ApplyEffects(
            BuffsOfSkill(_data.SkillId, _data.SkillLevel, Target().GetNetworkId(), owner->GetNetworkId(),
                "deactivate_owner_buff_id", "deactivate_owner_buff_duration"),
            owner->GetPlayerRef());
}

// --------------------------------------------------------------------------------------- for derived classes

Agent* BaseStatusEffect::Owner() const {
    Agent* owner = _data.Owner.Get();
    return owner && owner->IsValid() ? owner : nullptr;
}

void BaseStatusEffect::KnockOff() {
    Target().CancelWire(false);
    Target().ConditionState = ObjectConditions::Damaged;
}

void BaseStatusEffect::SetVelocity(Vector3 velocity) {
    Target().NetworkCC().Velocity = velocity;
    Target().NetworkCC().InputDirection = {};
}

void BaseStatusEffect::SetForced(Agent& agent, bool on) {
    agent.NetworkCC().IsForcedMovement = on;
}

void BaseStatusEffect::BackToNormal() {
    if (Target().ConditionState == ObjectConditions::Damaged)
        Target().ConditionState = ObjectConditions::Normal;
}

// ----------------------------------------------------------------------------------- parameters of the skill

const Json& BaseStatusEffect::Parameters() const {
    return DataManager::GetSkillParameters(_data.SkillId, _data.SkillLevel);
}

float BaseStatusEffect::Parameter(std::string_view name) const {
    return GetFloat(Parameters(), name);
}

bool BaseStatusEffect::Flag(std::string_view name) const {
    return GetBool(Parameters(), name);
}

const Json& BaseStatusEffect::OwnEntry(std::initializer_list<std::string_view> idNames) const {
    static const Json none;
    for (const Json& entry : Member(Parameters(), "buffs")) {
        int id = 0;
        for (const std::string_view name : idNames)
            if (id == 0) id = GetInt(entry, name);
        if (id == _data.BuffId) return entry;
    }
    return none;
}

// ---------------------------------------------------------------------------------------------- registration

static std::map<BuffType, StatusEffectMaker>& Makers() {
    static std::map<BuffType, StatusEffectMaker> makers;
    return makers;
}

bool RegisterStatusEffect(StatusEffectMaker maker, std::initializer_list<BuffType> types) {
    for (const BuffType type : types) Makers()[type] = maker;
    return true;
}

std::unique_ptr<BaseStatusEffect> MakeStatusEffect(BuffType type) {
    const auto found = Makers().find(type);
    return (found == Makers().end() ? Makers().at(BuffType::Stumble) : found->second)();
}

}  // namespace Orvanta
