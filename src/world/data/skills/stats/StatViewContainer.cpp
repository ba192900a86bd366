#include "data/skills/stats/StatViewContainer.h"

#include "data/skills/SkillData.h"
#include "data/skills/SkillLevelData.h"
#include "data/skills/stats/SkillStat.h"
#include "foundations/DebugPrint.h"
#include "foundations/Decimal.h"

namespace Orvanta {

namespace {
std::string_view ColorOf(bool isImprovement) {
    return isImprovement ? "85F51A" : "FF0000";
}
}  // namespace

StatViewContainer::StatViewContainer(int skillId, int currentLevel, int nextLevel) {
    AddStats(skillId, currentLevel, nextLevel);
    const SkillData* skill = DataManager::Skills.Find(skillId);
    if (!skill || skill->NextId <= 0) return;
    DebugPrint::Log("add combo skill stats");
    AddStats(skill->NextId, currentLevel, nextLevel);
}

void StatViewContainer::AddStats(int skillId, int currentLevel, int nextLevel) {
    const Json* current = DataManager::GetSkillLevelData(skillId, currentLevel);
    if (!current)
        return DebugPrint::LogError(
            "SkillStat", "Can't find Skill Json Data with Id : {0}, Level : {1}", skillId, currentLevel);
    const Json* next =
        currentLevel < nextLevel ? DataManager::GetSkillLevelData(skillId, nextLevel) : nullptr;

    const Json* const levels[] = {current, next};
    for (const SkillStat& stat : SkillStatParser::ParseSkillJsonToList(skillId, levels)) {
        const StatDifference difference = GetDiffStatValue(stat, *current, next);
        UIDataList.push_back({.IconPath = stat.IconPath(),
            .StatName = stat.StatName(),
            .StatValue = stat.GetStatValueString(*current, difference.IsComparable ? "0" : ""),
            .DiffStatValue = difference.StatValue});
    }
}

StatViewContainer::StatDifference StatViewContainer::GetDiffStatValue(
    const SkillStat& stat, const Json& current, const Json* next) {
    if (!next) return {};
    const std::string before = stat.GetComparableValueString(current);
    const std::string after = stat.GetComparableValueString(*next);
    if (before == after) return {};

    const auto from = Decimal::Parse(before), to = Decimal::Parse(after);
    if (!from && !to)
        return {false, Format("<color=#{0}>→ {1}</color>", ColorOf(!stat.NegativeOnIncrease()), after)};
    const Decimal difference = to.value_or(Decimal()) - from.value_or(Decimal());
    const int better = stat.NegativeOnIncrease() ? -1 : 1;
    return {true, GetComparableDiffStatValue(difference, difference.Sign() == better)};
}

std::string StatViewContainer::GetComparableDiffStatValue(Decimal difference, bool isImprovement) {
    const std::string shown = difference.Sign() == 0 ? "" : ToText(difference.Rounded(2));
    return Format(
        "<color=#{0}>{1}{2}</color>", ColorOf(isImprovement), difference.Sign() > 0 ? "+" : "", shown);
}

}  // namespace Orvanta
