#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/Json.h"

namespace Orvanta {

struct SkillViewStatData;

// A parameter of a skill that players are shown, by the texts of its row in SkillViewStat.tsv. There, [value] is the
// parameter, [localize:unit_seconds] a text in the player's language, and [expression], where levels are compared, what
// stands in value_expression.
class SkillStat {
public:
    SkillStat(const SkillViewStatData& viewStatData, std::string skillJsonPath)
        : _viewStatData(&viewStatData),
          _skillJsonPath(std::move(skillJsonPath)) {}

    std::string StatName() const;
    const std::string& IconPath() const;
    bool NegativeOnIncrease() const;

    // Of one level's parameters. Where they lack it, the fallback is shown.
    std::string GetStatValueString(const Json& level, std::string_view fallback) const;
    std::string GetComparableValueString(const Json& level) const;

    std::string ParseExpression(std::string_view statValue, std::string_view expression) const;

private:
    std::string GetValueWithPath(const Json& level, std::string_view fallback) const;

    const SkillViewStatData* _viewStatData;
    std::string _skillJsonPath;
};

// Finds the stats of a skill.
class SkillStatParser {
public:
    // In the order of the first level's parameters; those that only a later one has come last. Levels may be missing.
    static std::vector<SkillStat> ParseSkillJsonToList(int skillId, std::span<const Json* const> levels);
};

}  // namespace Orvanta
