/*
 * Runs the life of one buff on an agent and answers what that buff blocks. Init has to come first,
 * because it stores the data that the other methods read. Activate then sets the timer and calls
 * Begin, FixedUpdateNetwork calls Tick until the time is over, and Deactivate calls End. Derived
 * classes use the helpers here to act on the target and to read the skill's parameters. A map from
 * buff type to factory creates the effects.
 */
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

// Repeated calls do nothing. The flag is set before End, so a call from within End returns at
// once. Without a target, End is skipped.
void BaseStatusEffect::Deactivate() {
    if (_hasEnded) return;
    _hasEnded = true;
    if (_data.Target) End();
}

void BaseStatusEffect::FixedUpdateNetwork() {
    if (!Expired()) return Tick();
    // Set before Deactivate, so that it is already true when End runs.
    _isExpired = true;
    Deactivate();
}

// -------------------------------------------------------------------------------------- what the buff blocks

bool BaseStatusEffect::ShouldMove() const {
    return !_buffData || !_buffData->IsBlockInput;
}

// Equal priority is enough: a buff of priority 2 can block one of 2, but not one of 3. A shield
// then blocks all harmful buffs, and BlockTypes adds single types for any role.
bool BaseStatusEffect::IsBlockStatusEffect(const BuffData& toBlock) const {
    if (!_buffData || _buffData->Priority < toBlock.Priority) return false;
    const bool blocksRole = _buffData->Role == BuffRole::Shield && toBlock.Role == BuffRole::Harm;
    return blocksRole || std::ranges::count(_buffData->BlockTypes, toBlock.Type) > 0;
}

bool BaseStatusEffect::IsBlockDamage() const {
    return _buffData && _buffData->IsBlockDamage;
}

void BaseStatusEffect::OnBlockNpc() {
    Agent* owner = Owner();
    if (!owner) return;
    const BuffList rewards = BuffsOfSkill(_data.SkillId, _data.SkillLevel, Target().GetNetworkId(),
        owner->GetNetworkId(), "deactivate_owner_buff_id", "deactivate_owner_buff_duration");
    owner->ApplyEffects(rewards, owner->GetPlayerRef());
}

// --------------------------------------------------------------------------------------- for derived classes

Agent* BaseStatusEffect::Owner() const {
    Agent* owner = _data.Owner.Get();
    return owner && owner->IsValid() ? owner : nullptr;
}

void BaseStatusEffect::KnockOffWire() {
    Target().CancelWire();
    Target().ConditionState = ObjectConditions::Damaged;
}

void BaseStatusEffect::SetVelocity(Vector3 velocity) {
    Target().NetworkCC().Velocity = velocity;
    Target().NetworkCC().InputDirection = {};
}

void BaseStatusEffect::SetForcedMovement(Agent& agent, bool isForced) {
    agent.NetworkCC().IsForcedMovement = isForced;
}

void BaseStatusEffect::ResetCondition() {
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

bool BaseStatusEffect::BoolParameter(std::string_view name) const {
    return GetBool(Parameters(), name);
}

const Json& BaseStatusEffect::BuffEntry(std::initializer_list<std::string_view> idParameters) const {
    static const Json null;
    for (const Json& entry : Member(Parameters(), "buffs")) {
        int buffId = 0;
        // The first nonzero id counts: if an entry has 0 and then 7, 7 is compared.
        for (const std::string_view name : idParameters)
            if (buffId == 0) buffId = GetInt(entry, name);
        if (buffId == _data.BuffId) return entry;
    }
    return null;
}

// ---------------------------------------------------------------------------------------------- registration

static std::map<BuffType, StatusEffectFactory>& Factories() {
    // Created on first use, so that static initializers in other files can register their types in
    // any order.
    static std::map<BuffType, StatusEffectFactory> factories;
    return factories;
}

bool RegisterStatusEffect(StatusEffectFactory factory, std::initializer_list<BuffType> types) {
    for (const BuffType type : types) Factories()[type] = factory;
    return true;
}

// A type without a factory gets the Stumble effect. If Stumble isn't registered either, at()
// throws.
std::unique_ptr<BaseStatusEffect> MakeStatusEffect(BuffType type) {
    const auto found = Factories().find(type);
    const StatusEffectFactory create =
        found == Factories().end() ? Factories().at(BuffType::Stumble) : found->second;
    return create();
}

}  // namespace Orvanta
