#pragma once

#include "core/Json.h"

// The numbers of a skill at one level, by the names that its effects read:
//
//     if (const Json* parameters = DataManager::GetSkillLevelData(skillId, level))
//         _damage = GetFloat(*parameters, "target_damage");
//
// In content/tables/SkillsLevelData.tsv each parameter is a row, with a column for each level. Parameters of
// parameters have paths: "buffs.1.buff_id" is the buff_id of the first of the buffs. "[]" is an empty list.

namespace Orvanta::DataManager {

// Nothing, and an error in the log, if the skill or the level isn't there. Level 0 has no parameters.
const Json* GetSkillLevelData(int skillId, int skillLevel);
// The same for whoever has no use for the difference: what isn't there has no parameters. Skill 0 is none.
const Json& GetSkillParameters(int skillId, int skillLevel);
int GetSkillLevels(int skillId);  // how many it has

}  // namespace Orvanta::DataManager
