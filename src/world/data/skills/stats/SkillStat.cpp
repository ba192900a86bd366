#include "data/skills/stats/SkillStat.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <optional>

#include "data/localization/LocalizationManager.h"
#include "data/skills/SkillViewStatData.h"
#include "data/skills/stats/StatFinder.h"
#include "data/skills/stats/StatParser.h"
#include "foundations/DebugPrint.h"

namespace Orvanta {

namespace {

constexpr const char* logTag = "SkillStat";

// Converts the value of a parameter to the text that players see. `conversion` selects the parser that does
// it: for the tag [value:radius_to_diameter], it is "radius_to_diameter". Returns an empty text if there is
// no such parser, or if it can't convert the value.
std::string GetParsedValue(std::string_view statValue, std::string_view conversion) {
    static const DefaultStatParser defaultParser;
    static const VelocityToDistance velocityParser;
    static const RadiusToDiameter radiusParser;
    static const IStatParser* const parsers[] = {&defaultParser, &velocityParser, &radiusParser};
    for (const IStatParser* parser : parsers) {
        if (parser->PropName() != conversion) continue;
        if (const auto text = parser->TryGetParsedString(statValue)) return *text;
    }
    DebugPrint::LogWarning(logTag, "can't find prop name of tag : {0}", conversion);
    return {};
}

// Returns an element of a list or a member of an object. Null if there is none.
const Json* ChildAt(const Json& parent, const std::string& step) {
    if (!parent.is_array()) return parent.contains(step) ? &parent[step] : nullptr;
    const size_t index = std::stoul(step);
    return index < parent.size() ? &parent[index] : nullptr;
}

// Returns the value at a path as text. Empty if there is none. For example, "buffs[0].buff_duration" is the
// duration in the first element of "buffs".
std::string TextAt(const Json& level, std::string_view path) {
    const Json* value = &level;
    for (const std::string& step : Split(path, ".[]", EmptyPieces::Drop)) {
        value = ChildAt(*value, step);
        if (!value) return {};
    }
    if (value->is_string()) return value->get<std::string>();
    return value->is_number_float() ? Format("{0}", value->get<double>()) : WriteJson(*value);
}

// Returns the tags of an expression without their brackets.
std::vector<std::string> FindTags(std::string_view expression) {
    std::vector<std::string> tags;
    size_t start = expression.find('[');
    while (start != expression.npos) {
        const size_t end = expression.find(']', start);
        if (end == expression.npos) break;
        tags.emplace_back(expression.substr(start + 1, end - start - 1));
        start = expression.find('[', end);
    }
    return tags;
}

// Returns the text that replaces a tag such as [localize:unit_seconds]: `name` is "localize", and `argument`
// is "unit_seconds". Returns nothing if there is no tag with this name.
std::optional<std::string> TextForTag(
    std::string_view name, std::string_view argument, std::string_view statValue) {
    if (name == "value") return GetParsedValue(statValue, argument);
    if (name == "localize") return LocalizationManager::Get(argument);
    return {};
}

// Adds to `stats` the values in a parameter that can be shown to players. Skips values that are already
// there.
void AddStats(
    std::vector<StatFindData>& stats, const std::string& name, const Json& value, const std::string& path) {
    const auto addIfNew = [&stats](const StatFindData& stat) {
        if (std::ranges::find(stats, stat) == stats.end()) stats.push_back(stat);
    };
    static const BuffStatFinder buffFinder;
    static const IStatFinder* const finders[] = {&buffFinder};
    if (value.is_array()) {
        for (size_t i = 0; i < value.size(); ++i)
            AddStats(stats, name, value[i], Format("{0}[{1}]", path, i));
    } else if (value.is_object()) {
        for (const IStatFinder* finder : finders) {
            if (finder->TargetKey() != name) continue;
            for (const StatFindData& stat : finder->GetStatFindData(value, path)) addIfNew(stat);
        }
    } else {
        addIfNew({.StatDataKey = name, .ComparableValuePath = path});
    }
}

// Returns the row for this skill, or else the row for all skills. Null if there is neither.
const SkillViewStatData* FindRow(std::string_view statDataKey, int skillId) {
    const SkillViewStatData* forAllSkills = nullptr;
    for (const SkillViewStatData& row : *DataManager::SkillViewStat) {
        if (row.StatDataKey() != statDataKey) continue;
        if (std::ranges::count(row.TargetSkillIds, skillId)) return &row;
        if (row.TargetSkillIds.empty() && !forAllSkills) forAllSkills = &row;
    }
    return forAllSkills;
}

}  // namespace

std::string SkillStat::StatName() const {
    return LocalizationManager::Get(_viewStatData->NameKey);
}

const std::string& SkillStat::IconPath() const {
    return _viewStatData->IconPath;
}

bool SkillStat::NegativeOnIncrease() const {
    return _viewStatData->NegativeOnIncrease;
}

std::string SkillStat::GetStatValueString(const Json& level, std::string_view fallback) const {
    return ParseExpression(GetValueWithPath(level, fallback), _viewStatData->ValueExpression);
}

std::string SkillStat::GetComparableValueString(const Json& level) const {
    return ParseExpression(GetValueWithPath(level, ""), _viewStatData->LevelCompareExpression);
}

std::string SkillStat::GetValueWithPath(const Json& level, std::string_view fallback) const {
    const std::string value = TextAt(level, _skillJsonPath);
    if (!value.empty()) return value;
    DebugPrint::LogWarning(
        logTag, "can't find stat value from skill json.. check path : {0}", _skillJsonPath);
    return std::string(fallback);
}

// Replaces the tags of an expression, such as "[value] s". Returns an empty text if there is no value or no
// tag, or if one of the tags isn't allowed.
std::string SkillStat::ParseExpression(std::string_view statValue, std::string_view expression) const {
    const std::vector<std::string> tags = FindTags(expression);
    if (statValue.empty() || tags.empty()) return {};
    // The tag [expression] means that ValueExpression is used instead of this whole expression. The tag isn't
    // allowed in ValueExpression, which would refer to itself.
    const std::string& valueExpression = _viewStatData->ValueExpression;
    const bool isValueExpression = expression == valueExpression;
    bool usesValueExpressionInstead = false;
    std::string text(expression);
    for (const std::string& tag : tags) {
        const std::vector<std::string> parts = Split(tag, ":");
        const std::string& name = parts[0];
        const std::string argument = parts.size() > 1 ? parts[1] : "";
        if (name == "expression" && !isValueExpression) {
            usesValueExpressionInstead = true;
            continue;
        }
        const std::optional<std::string> replacement = TextForTag(name, argument, statValue);
        if (!replacement) {
            DebugPrint::LogError(logTag, "'{0}' can't have [{1}]", expression, tag);
            return {};
        }
        ReplaceAll(text, "[" + tag + "]", *replacement);
    }
    return usesValueExpressionInstead ? ParseExpression(statValue, valueExpression) : text;
}

std::vector<SkillStat> SkillStatParser::ParseSkillJsonToList(
    int skillId, std::span<const Json* const> levels) {
    std::vector<StatFindData> possibleStats;
    for (const Json* level : levels) {
        if (!level) continue;
        for (const auto& [name, value] : level->items()) AddStats(possibleStats, name, value, name);
    }

    std::vector<SkillStat> shownStats;
    for (const StatFindData& stat : possibleStats)
        if (const SkillViewStatData* row = FindRow(stat.StatDataKey, skillId))
            shownStats.emplace_back(*row, stat.ComparableValuePath);
    return shownStats;
}

}  // namespace Orvanta
