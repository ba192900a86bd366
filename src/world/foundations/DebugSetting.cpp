#include "foundations/DebugSetting.h"

#include <stdexcept>

#include "core/Text.h"
#include "foundations/Numbers.h"

namespace Orvanta {

namespace {

bool Read(std::string_view text, bool& into) {
    into = Upper(text) == "TRUE";
    return into || Upper(text) == "FALSE";
}

bool Read(std::string_view text, int& into) {
    into = ParseNumber<int32_t>(text).value_or(0);
    return into > 0;
}

bool Set(DebugSetting& setting, std::string_view name, std::string_view value) {
    if (name == "Debug") return Read(value, setting.Debug);
    if (name == "TimeStamp") return Read(value, setting.TimeStamp);
    if (name == "FileSave") return Read(value, setting.FileSave);
    if (name == "MaxClearCount") return Read(value, setting.MaxClearCount);
    if (name == "Tag") setting.Tag = value;
    if (name == "Open") setting.Open = value;
    return name == "Tag" || name == "Open";
}

}  // namespace

bool DebugSetting::Shows(std::string_view tag) const {
    const std::string name = Upper(tag);
    const std::vector<std::string> shown = Split(Upper(Tag), ",; ", EmptyPieces::Drop);
    return std::any_of(shown.begin(), shown.end(),
        [&name](const std::string& each) { return each == "ALL" || each == name; });
}

std::string DebugSetting::ToText() const {
    const auto yesOrNo = [](bool value) { return value ? "TRUE" : "FALSE"; };
    return Format("Debug = {0}\nTimeStamp = {1}\nFileSave = {2}\nMaxClearCount = {3}\nTag = {4}\n", Debug,
        yesOrNo(TimeStamp), yesOrNo(FileSave), MaxClearCount, Tag);
}

DebugSetting DebugSetting::FromText(std::string_view text) {
    DebugSetting setting;
    for (const std::string& line : Split(text, "\r\n", EmptyPieces::Drop)) {
        const std::vector<std::string> sides = Split(line, "=");
        if (sides.size() != 2 || !Set(setting, Trim(sides[0]), Trim(sides[1])))
            throw std::runtime_error(Format("DebugSetting.txt: '{0}' isn't understood", line));
    }
    return setting;
}

}  // namespace Orvanta
