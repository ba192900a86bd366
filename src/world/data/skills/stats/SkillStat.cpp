#include "data/skills/stats/SkillStat.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "data/localization/LocalizationManager.h"
#include "data/skills/SkillViewStatData.h"
#include "data/skills/stats/StatFinder.h"
#include "data/skills/stats/StatParser.h"
#include "foundations/DebugPrint.h"

namespace Orvanta {

namespace {

constexpr const char* logTag = "SkillStat";

std::string GetParsedValue(std::string_view statValue, std::string_view propName) {
    static const DefaultStatParser asItIs;
    static const VelocityToDistance distance;
    static const RadiusToDiameter diameter;
    for (const IStatParser* parser : std::initializer_list<const IStatParser*>{&asItIs, &distance, &diameter})
        if (parser->PropName() == propName)
            if (const auto parsed = parser->TryGetParsedString(statValue)) return *parsed;
    DebugPrint::LogWarning(logTag, "can't find prop name of tag : {0}", propName);
    return {};
}

// Returns the value at a path such as "buffs[0].buff_duration" as text. Empty if there is none.
std::string TextAt(const Json& level, std::string_view path) {
    const Json* at = &level;
    for (const std::string& step : Split(path, ".[]", EmptyPieces::Drop)) {
        if (at->is_array())
            at = size_t(std::stoul(step)) < at->size() ? &(*at)[std::stoul(step)] : nullptr;
        else
            at = at->contains(step) ? &(*at)[step] : nullptr;
        if (!at) return {};
    }
    if (at->is_string()) return at->get<std::string>();
    return at->is_number_float() ? Format("{0}", at->get<double>()) : WriteJson(*at);
}

void ReplaceAll(std::string& text, std::string_view what, std::string_view with) {
    for (size_t at = text.find(what); at != text.npos; at = text.find(what, at + with.size()))
        text.replace(at, what.size(), with);
}

// Returns the texts between brackets.
std::vector<std::string> TagsOf(std::string_view expression) {
    std::vector<std::string> tags;
    for (size_t at = expression.find('['); at != expression.npos; at = expression.find('[', at)) {
        const size_t end = expression.find(']', at);
        if (end == expression.npos) break;
        tags.emplace_back(expression.substr(at + 1, end - at - 1));
        at = end;
    }
    return tags;
}

void Find(
    std::vector<StatFindData>& found, const std::string& name, const Json& value, const std::string& path) {
    const auto add = [&found](const StatFindData& one) {
        if (std::ranges::find(found, one) == found.end()) found.push_back(one);
    };
    static const BuffStatFinder durations;
    static const BuffNumberFinder numbers;
    if (value.is_array()) {
        for (size_t i = 0; i < value.size(); ++i) Find(found, name, value[i], Format("{0}[{1}]", path, i));
    } else if (value.is_object()) {
        for (const IStatFinder* finder : std::initializer_list<const IStatFinder*>{&durations, &numbers})
            if (finder->TargetKey() == name) std::ranges::for_each(finder->GetStatFindData(value, path), add);
    } else {
        add({name, path});
    }
}

// Returns the row for this skill, or else the row for all skills. Null if there is neither.
const SkillViewStatData* FindRow(std::string_view statDataKey, int skillId) {
    const SkillViewStatData* forAll = nullptr;
    for (const SkillViewStatData& row : *DataManager::SkillViewStat) {
        if (row.StatDataKey() != statDataKey) continue;
        if (std::ranges::count(row.TargetSkillIds, skillId)) return &row;
        if (row.TargetSkillIds.empty() && !forAll) forAll = &row;
    }
    return forAll;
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

std::string SkillStat::ParseExpression(std::string_view statValue, std::string_view expression) const {
    const std::vector<std::string> tags = TagsOf(expression);
    if (statValue.empty() || tags.empty()) return {};
    std::string text(expression);
    for (const std::string& tag : tags) {
        const std::vector<std::string> parts = Split(tag, ":");
        const std::string& name = parts[0];
        const std::string argument = parts.size() > 1 ? parts[1] : "";
        if (name == "value") {
            ReplaceAll(text, "[" + tag + "]", GetParsedValue(statValue, argument));
        } else if (name == "localize") {
            ReplaceAll(text, "[" + tag + "]", LocalizationManager::Get(argument));
        } else if (name == "expression" && expression != _viewStatData->ValueExpression) {
            text = ParseExpression(statValue, _viewStatData->ValueExpression);
        } else {
            DebugPrint::LogError(logTag, "'{0}' can't have [{1}]", expression, tag);
            return {};
        }
    }
    return text;
}

std::vector<SkillStat> SkillStatParser::ParseSkillJsonToList(
    int skillId, std::span<const Json* const> levels) {
    std::vector<StatFindData> found;
    for (const Json* level : levels)
        if (level)
            for (const auto& [name, value] : level->items()) Find(found, name, value, name);

    std::vector<SkillStat> stats;
    for (const StatFindData& one : found)
        if (const SkillViewStatData* row = FindRow(one.StatDataKey, skillId))
            stats.emplace_back(*row, one.ComparableValuePath);
    return stats;
}

}  // namespace Orvanta
