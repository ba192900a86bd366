#pragma once

#include <string>
#include <vector>

#include "core/Json.h"

namespace Orvanta {

class Decimal;
class SkillStat;

// A line about a skill: "Stunned for", "2.5 s", "+0.5" in the colour of what gets better.
struct SkillViewStatItem {
    std::string IconPath;
    std::string StatName;
    std::string StatValue;
    std::string DiffStatValue;  // to the next level; empty if it stays
};

// What players read about a skill and those that follow it in a combo:
//
//     for (const SkillViewStatItem& line : StatViewContainer(skillId, level, level + 1).UIDataList)
//
// A next level that isn't above the current one compares nothing.
class StatViewContainer {
public:
    StatViewContainer(int skillId, int currentLevel, int nextLevel);

    std::vector<SkillViewStatItem> UIDataList;

    static std::string GetComparableDiffStatValue(Decimal difference, bool isImprovement);

private:
    struct StatDifference {
        bool IsComparable = false;  // as numbers
        std::string StatValue;
    };

    void AddStats(int skillId, int currentLevel, int nextLevel);
    static StatDifference GetDiffStatValue(const SkillStat& stat, const Json& current, const Json* next);
};

}  // namespace Orvanta
