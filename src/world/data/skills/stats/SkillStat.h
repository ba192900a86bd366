#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/Json.h"

namespace Orvanta {

struct SkillViewStatData;

// A parameter of a skill, as players see it. Its row in SkillViewStat.tsv has expressions, in which these
// tags are replaced:
//
//     [value]                  the value of the parameter
//     [localize:unit_seconds]  a text in the player's language
//     [expression]             the text of value_expression; only allowed in level_compare_expression, whose
//                              whole text it replaces
class SkillStat {
public:
    SkillStat(const SkillViewStatData& viewStatData, std::string skillJsonPath)
        : _viewStatData(&viewStatData),
          _skillJsonPath(std::move(skillJsonPath)) {}

    std::string StatName() const;
    const std::string& IconPath() const;
    bool NegativeOnIncrease() const;

    // Returns the parameter's value for players, such as "2.5 s". `level` contains the skill's parameters at
    // one level. If this parameter isn't among them, `fallback` is its value.
    std::string GetStatValueString(const Json& level, std::string_view fallback) const;
    // Returns the parameter's value as text, to compare it with the value at another level of the skill.
    std::string GetComparableValueString(const Json& level) const;

    std::string ParseExpression(std::string_view statValue, std::string_view expression) const;

private:
    std::string GetValueWithPath(const Json& level, std::string_view fallback) const;

    const SkillViewStatData* _viewStatData;
    std::string _skillJsonPath;
};

// Finds the parameters of a skill that are shown to players.
class SkillStatParser {
public:
    // Returns the stats in the order of the first level's parameters, followed by the stats that only later
    // levels have. Skips levels that are null.
    static std::vector<SkillStat> ParseSkillJsonToList(int skillId, std::span<const Json* const> levels);
};

}  // namespace Orvanta
