#pragma once

#include "core/Json.h"

// The parameters of a skill at one level. Its effects read them by name:
//
//     if (const Json* parameters = DataManager::GetSkillLevelData(skillId, level))
//         _damage = GetFloat(*parameters, "target_damage");
//
// In content/tables/SkillsLevelData.tsv each parameter is a row, with a column for each level. Nested
// parameters have paths: "buffs.1.buff_id" is the buff_id of the first element of buffs. "[]" is an empty
// list.

namespace Orvanta::DataManager {

// Returns the parameters of a skill at one level, or null if there are none. Logs an error if the skill is
// unknown or the level is too high.
const Json* GetSkillLevelData(int skillId, int skillLevel);
// Returns the same parameters as GetSkillLevelData. If there are none, returns null JSON instead of a null
// pointer, so that callers can read parameters without a check. Logs no error for skill 0, which means no
// skill.
const Json& GetSkillParameters(int skillId, int skillLevel);
int GetSkillLevelCount(int skillId);  // 0 if the skill is unknown

}  // namespace Orvanta::DataManager
