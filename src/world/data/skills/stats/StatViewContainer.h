#pragma once

#include <string>
#include <vector>

#include "core/Json.h"

namespace Orvanta {

class Decimal;
class SkillStat;

// A line about a skill, such as "Stunned for", "2.5 s", "+0.5".
struct SkillViewStatItem {
    std::string IconPath;
    std::string StatName;
    std::string StatValue;
    std::string DiffStatValue;  // change at the next level, in colour; empty if there is none
};

// The lines in which a screen describes a skill, followed by the lines about the next skill of its combo:
//
//     for (const SkillViewStatItem& line : StatViewContainer(skillId, level, level + 1).UIDataList)
//
// DiffStatValue compares the two levels. It is empty if `nextLevel` isn't above `currentLevel`.
class StatViewContainer {
public:
    StatViewContainer(int skillId, int currentLevel, int nextLevel);

    std::vector<SkillViewStatItem> UIDataList;

    static std::string GetComparableDiffStatValue(Decimal difference, bool isImprovement);

private:
    struct StatDifference {
        bool IsComparable = false;  // true if at least one of the values is a number
        std::string StatValue;
    };

    void AddStats(int skillId, int currentLevel, int nextLevel);
    static StatDifference GetDiffStatValue(const SkillStat& stat, const Json& current, const Json* next);
};

}  // namespace Orvanta
