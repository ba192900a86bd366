#pragma once

#include <string_view>

#include "simulation/skills/SkillTrigger.h"

// The skills of all runners, by the text of their players. Of a player who has none, questions get no for an answer,
// and the rest does nothing.

namespace Orvanta::SkillManager {

void Clear();
void ConnectTrigger(std::string_view playerKey, SkillTrigger& trigger);  // the first one stays
// The order in which they are added is that of their chain.
void AddSkill(PlayerRef player, int skillId);
void Remove(std::string_view playerKey);

bool HasSkill(std::string_view playerKey, int skillId);
bool IsSkillReady(std::string_view playerKey, int skillId);
bool ExpiredLastSkill(std::string_view playerKey);
NetworkSkillData GetSkillCooldown(std::string_view playerKey, int skillId);
void UpdateSkillData(std::string_view playerKey, int skillId, NetworkSkillData data);

bool StartCooldown(std::string_view playerKey, int skillId);
bool StartComboCooldown(std::string_view playerKey, const SkillData& skill);
// A chain has ended: all but its last skill are ready.
void StartLastSkillCooldown(std::string_view playerKey);
void ResetCooldownParentSkillAll(std::string_view playerKey, int skillId);  // of all others
void RecoveryGauge(PlayerRef player, int heroId, float amount);

}  // namespace Orvanta::SkillManager
