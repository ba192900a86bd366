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

// Returns null if the table has no such skill or level. Logs an error then, except for levels below 1 of a
// known skill.
const Json* GetSkillLevelData(int skillId, int skillLevel);
// Like GetSkillLevelData, but returns null JSON instead of a null pointer, so that callers can read
// parameters without a check. Logs nothing for skill 0.
const Json& GetSkillParameters(int skillId, int skillLevel);
int GetSkillLevels(int skillId);  // returns the number of levels

}  // namespace Orvanta::DataManager
