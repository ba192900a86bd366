/*
 * Builds the display lines for a skill and the next skill of its combo. For each of the two,
 * AddStats loads the parameters at both levels, has SkillStatParser pick the stats with a row for
 * players, and appends one line per stat to UIDataList. The comparison of the levels runs before
 * the line is built, because its result also decides what stands in for a missing current value.
 */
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
    // Goes one step along the combo: the NextId of that next skill isn't followed.
    if (!skill || skill->NextId <= 0) return;
    DebugPrint::Log("add combo skill stats");
    AddStats(skill->NextId, currentLevel, nextLevel);
}

void StatViewContainer::AddStats(int skillId, int currentLevel, int nextLevel) {
    const Json* current = DataManager::GetSkillLevelData(skillId, currentLevel);
    if (!current)
        return DebugPrint::LogError(
            "SkillStat", "Can't find Skill Json Data with Id : {0}, Level : {1}", skillId, currentLevel);
    // Null leaves DiffStatValue empty in each line, but the current values are still listed.
    const Json* next =
        currentLevel < nextLevel ? DataManager::GetSkillLevelData(skillId, nextLevel) : nullptr;

    const Json* const levels[] = {current, next};
    for (const SkillStat& stat : SkillStatParser::ParseSkillJsonToList(skillId, levels)) {
        const StatDifference difference = GetDiffStatValue(stat, *current, next);
        const bool isNumber = difference.IsComparable;
        // If only the next level has this number, it counts as 0 at the current level.
        const char* const valueIfMissing = isNumber ? "0" : "";
        // The fallback also passes through ValueExpression: with "[value] s", "0" becomes "0 s",
        // while an empty fallback gives an empty text.
        UIDataList.push_back({.IconPath = stat.IconPath(),
            .StatName = stat.StatName(),
            .StatValue = stat.GetStatValueString(*current, valueIfMissing),
            .DiffStatValue = difference.StatValue});
    }
}

StatViewContainer::StatDifference StatViewContainer::GetDiffStatValue(
    const SkillStat& stat, const Json& current, const Json* next) {
    if (!next) return {};
    const std::string currentText = stat.GetComparableValueString(current);
    const std::string nextText = stat.GetComparableValueString(*next);
    if (currentText == nextText) return {};

    const auto currentNumber = Decimal::Parse(currentText), nextNumber = Decimal::Parse(nextText);
    // Two texts have no order, so the colour depends only on NegativeOnIncrease.
    if (!currentNumber && !nextNumber)
        return {.IsComparable = false,
            .StatValue = Format("<color=#{0}>→ {1}</color>", ColorOf(!stat.NegativeOnIncrease()), nextText)};
    // From 2.5 to 2 the difference is -0.5. That is an improvement only if NegativeOnIncrease is
    // set, as both signs are then -1.
    const Decimal difference = nextNumber.value_or(Decimal()) - currentNumber.value_or(Decimal());
    const int signOfImprovement = stat.NegativeOnIncrease() ? -1 : 1;
    const bool isImprovement = difference.Sign() == signOfImprovement;
    return {.IsComparable = true, .StatValue = GetComparableDiffStatValue(difference, isImprovement)};
}

std::string StatViewContainer::GetComparableDiffStatValue(Decimal difference, bool isImprovement) {
    const std::string number = difference.Sign() == 0 ? "" : ToText(difference.Rounded(2));
    const char* const sign = difference.Sign() > 0 ? "+" : "";  // the number itself contains a minus
    return Format("<color=#{0}>{1}{2}</color>", ColorOf(isImprovement), sign, number);
}

}  // namespace Orvanta
