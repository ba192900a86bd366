#include "simulation/skills/SkillTrigger.h"

#include <algorithm>

#include "data/skills/SkillData.h"
#include "match/pools/ShowEffect.h"
#include "objects/GameObject.h"
#include "simulation/actor/Agent.h"
#include "simulation/stats/StatsManager.h"

namespace Orvanta {

REGISTER_COMPONENT(SkillTrigger)

void NetworkSkillData::RecoveryGauge(float seconds) {
    const float remaining = Cooldown.RemainingSeconds();
    if (remaining > 0) StartCooldown(std::max(0.f, remaining - seconds));
}

// Returns how long the gauge takes to recover by this amount. Returns 0 if the gauge doesn't recover by
// itself.
static float SecondsToRecover(float amount, const StatsStorage& stats) {
    const float recoveryPerSecond = stats.GetValue(StatType::SkillRecovery);
    return recoveryPerSecond > 0 ? amount / recoveryPerSecond : 0;
}

StatsStorage& SkillTrigger::Stats() const {
    return *StatsManager::Get(_player);
}

void SkillTrigger::Despawned() {
    _skills.Clear();
    StopListening();
}

void SkillTrigger::AddTriggerData(PlayerRef player, const SkillData& skill) {
    _player = player;
    if (!_skills.Contains(skill.ID)) _skills.Add(skill.ID, {});
}

bool SkillTrigger::IsSkillReady(int skillId) const {
    const auto skill = _skills.Find(skillId);
    return skill && skill->IsReady();
}

bool SkillTrigger::AreAllSkillsReady() const {
    for (const auto [skillId, skill] : _skills)
        if (!skill.IsReady()) return false;
    return true;
}

bool SkillTrigger::CanUse(const SkillData& skill) const {
    if (!IsSkillReady(skill.ID)) return false;
    if (skill.StateType == SkillStateType::Combo) return IsSkillReady(skill.NextId);
    const auto stats = StatsManager::Get(_player);  // null on a client whose runner is being spawned
    return stats && stats->GetValue(StatType::SkillGauge) >= stats->GetValue(StatType::SkillCost);
}

// Takes the skill's cost from the gauge, and starts the cooldown. Returns false if the skill isn't ready, or
// if the gauge doesn't contain enough.
bool SkillTrigger::StartCooldown(int skillId) {
    if (!IsSkillReady(skillId)) return false;
    StatsStorage& stats = Stats();
    const float cost = stats.GetValue(StatType::SkillCost);
    const float remainingGauge = stats.GetValue(StatType::SkillGauge) - cost;
    if (remainingGauge < 0) return false;
    stats.SetValue(StatType::SkillGauge, remainingGauge);
    const float missingForNextUse = std::max(cost - remainingGauge, 0.f);
    if (HasStateAuthority()) _skills.Edit(skillId)->StartCooldown(SecondsToRecover(missingForNextUse, stats));
    return true;
}

bool SkillTrigger::StartComboCooldown(const SkillData& skill) {
    if (skill.StateType == SkillStateType::Normal) return StartCooldown(skill.ID);
    if (!IsSkillReady(skill.ID)) return false;
    if (HasStateAuthority())
        _skills.Edit(skill.ID)->StartCooldown(Stats().GetValue(StatType::SkillComboCooldown));
    return true;
}

void SkillTrigger::ResetCooldown(int skillId) {
    if (HasStateAuthority() && _skills.Contains(skillId)) _skills.Edit(skillId)->StartCooldown(0);
}

void SkillTrigger::RecoveryGauge(PlayerRef player, int skillId, float amount) {
    if (!HasStateAuthority() || amount <= 0 || !_skills.Contains(skillId) || IsSkillReady(skillId)) return;
    const auto stats = StatsManager::Get(player);
    if (!stats) return;
    AddToGauge(*stats, amount);
    _skills.Edit(skillId)->RecoveryGauge(SecondsToRecover(amount, *stats));
    _totalRecovered += amount;
}

void SkillTrigger::AddToGauge(StatsStorage& stats, float amount) {
    stats.SetValue(StatType::SkillGauge, stats.GetValue(StatType::SkillGauge) + amount, 0,
        stats.GetValue(StatType::SkillMaxGauge));
}

// Called on all peers when RecoveryGauge has added an amount. Only the peer of the runner's own player
// reacts: it shows effects and, if it is a client, also adds the amount to its own gauge.
void SkillTrigger::OnRecovered(float previous, float current) {
    const auto* agent = Object().GetInParents<Agent>();
    if (!agent || !agent->IsLocal()) return;
    const auto stats = StatsManager::Get(_player);
    if (stats && !HasStateAuthority()) AddToGauge(*stats, current - previous);
    const Vector3 position = agent->EffectTransform().Position();
    ShowEffect("VP_vfx_Skill_Charge", position);
    if (AreAllSkillsReady()) ShowEffect("VP_vfx_Skill_posible", position);
}

// Called when a round begins. In spite of the name StartCoolTime, ends all cooldowns. Also resets the gauge.
void SkillTrigger::OnEvent(const SkillTriggerEvent& event) {
    if (!HasStateAuthority() || event.EventType != SkillTriggerEvent::E::StartCoolTime) return;
    for (const auto [skillId, cooldown] : _skills) {
        const SkillData* skill = DataManager::Skills.Find(skillId);
        if (!skill) continue;
        ResetCooldown(skillId);
        if (skill->StateType != SkillStateType::Combo)
            Stats().SetValue(StatType::SkillGauge, Stats().GetValue(StatType::SkillInitialGauge));
    }
}

}  // namespace Orvanta
