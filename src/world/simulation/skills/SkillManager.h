#pragma once

#include <string_view>

#include "simulation/skills/SkillTrigger.h"

// The skills of all runners. `playerKey` is the player's id as text. If a player has no skills, the functions
// do nothing, and return false or a default value.

namespace Orvanta::SkillManager {

void Clear();
// Sets the component that stores the cooldowns of the player's skills. Does nothing if the player already has
// one.
void ConnectTrigger(std::string_view playerKey, SkillTrigger& trigger);
// Call this for each skill of a combo, in the order of the combo.
void AddSkill(PlayerRef player, int skillId);
void Remove(std::string_view playerKey);

bool HasSkill(std::string_view playerKey, int skillId);
bool IsSkillReady(std::string_view playerKey, int skillId);
bool ExpiredLastSkill(std::string_view playerKey);  // true if the last skill of the combo is ready
NetworkSkillData GetSkillCooldown(std::string_view playerKey, int skillId);
void UpdateSkillData(std::string_view playerKey, int skillId, NetworkSkillData data);

bool StartCooldown(std::string_view playerKey, int skillId);
bool StartComboCooldown(std::string_view playerKey, const SkillData& skill);
// Called when a combo has ended. Starts the cooldown of the combo's last skill, and ends the cooldowns of its
// other skills.
void StartLastSkillCooldown(std::string_view playerKey);
// Ends the cooldowns of all skills of the player except this one.
void ResetCooldownParentSkillAll(std::string_view playerKey, int skillId);
void RecoveryGauge(PlayerRef player, int heroId, float amount);  // adds to the player's skill gauge

}  // namespace Orvanta::SkillManager
