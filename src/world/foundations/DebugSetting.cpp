#include "foundations/DebugSetting.h"

#include <stdexcept>

#include "core/Text.h"
#include "foundations/Numbers.h"

namespace Orvanta {

namespace {

bool Parse(std::string_view text, bool& result) {
    result = Upper(text) == "TRUE";
    return result || Upper(text) == "FALSE";
}

bool Parse(std::string_view text, int& result) {
    result = ParseNumber<int32_t>(text).value_or(0);
    return result > 0;
}

bool SetValue(DebugSetting& setting, std::string_view name, std::string_view value) {
    if (name == "Debug") return Parse(value, setting.Debug);
    if (name == "TimeStamp") return Parse(value, setting.TimeStamp);
    if (name == "FileSave") return Parse(value, setting.FileSave);
    if (name == "MaxClearCount") return Parse(value, setting.MaxClearCount);
    if (name == "Tag") setting.Tag = value;
    if (name == "Open") setting.Open = value;
    return name == "Tag" || name == "Open";
}

}  // namespace

bool DebugSetting::Shows(std::string_view tag) const {
    const std::string name = Upper(tag);
    const std::vector<std::string> shown = Split(Upper(Tag), ",; ", EmptyPieces::Drop);
    return std::any_of(shown.begin(), shown.end(),
        [&name](const std::string& shownTag) { return shownTag == "ALL" || shownTag == name; });
}

std::string DebugSetting::ToText() const {
    const auto boolText = [](bool value) { return value ? "TRUE" : "FALSE"; };
    return Format("Debug = {0}\nTimeStamp = {1}\nFileSave = {2}\nMaxClearCount = {3}\nTag = {4}\n", Debug,
        boolText(TimeStamp), boolText(FileSave), MaxClearCount, Tag);
}

DebugSetting DebugSetting::FromText(std::string_view text) {
    DebugSetting setting;
    for (const std::string& line : Split(text, "\r\n", EmptyPieces::Drop)) {
        const std::vector<std::string> sides = Split(line, "=");
        if (sides.size() != 2 || !SetValue(setting, Trim(sides[0]), Trim(sides[1])))
            throw std::runtime_error(Format("DebugSetting.txt: invalid line '{0}'", line));
    }
    return setting;
}

}  // namespace Orvanta
