/*
 * Converts the settings of the debug log to and from lines of names and values, and decides which
 * tags are shown. FromText starts with the default settings, and SetValue passes each line's value
 * to the Parse overload for the type of the named field. One invalid line rejects the whole text,
 * so a caller never gets half of the settings.
 */
#include "foundations/DebugSetting.h"

#include <stdexcept>

#include "core/Text.h"
#include "foundations/Numbers.h"

namespace Orvanta {

namespace {

// These functions return false if the text is invalid.

bool Parse(std::string_view text, bool& result) {
    // Whatever isn't TRUE is stored as false, so only the return value tells FALSE from an invalid
    // text such as "yes".
    result = Upper(text) == "TRUE";
    return result || Upper(text) == "FALSE";
}

bool Parse(std::string_view text, int& result) {
    // A text that isn't a number becomes 0, which the next line rejects together with negative
    // numbers.
    result = ParseNumber<int32_t>(text).value_or(0);
    return result > 0;
}

bool Parse(std::string_view text, std::string& result) {
    result = text;
    return true;
}

// Returns false if there is no setting with this name, or if the value is invalid.
bool SetValue(DebugSetting& setting, std::string_view name, std::string_view value) {
    if (name == "Debug") return Parse(value, setting.Debug);
    if (name == "TimeStamp") return Parse(value, setting.TimeStamp);
    if (name == "FileSave") return Parse(value, setting.FileSave);
    if (name == "MaxClearCount") return Parse(value, setting.MaxClearCount);
    if (name == "Tag") return Parse(value, setting.Tag);
    if (name == "Open") return Parse(value, setting.Open);
    return false;
}

}  // namespace

bool DebugSetting::Shows(std::string_view tag) const {
    const std::string upperTag = Upper(tag);
    // "LevelSpawner; Boot" also shows the tag "boot", because both sides are in upper case. The
    // empty piece between the semicolon and the space is dropped.
    const std::vector<std::string> shownTags = Split(Upper(Tag), ",; ", EmptyPieces::Drop);
    return std::any_of(shownTags.begin(), shownTags.end(),
        [&upperTag](const std::string& shownTag) { return shownTag == "ALL" || shownTag == upperTag; });
}

std::string DebugSetting::ToText() const {
    const auto boolText = [](bool value) { return value ? "TRUE" : "FALSE"; };
    return Format("Debug = {0}\nTimeStamp = {1}\nFileSave = {2}\nMaxClearCount = {3}\nTag = {4}\n", Debug,
        boolText(TimeStamp), boolText(FileSave), MaxClearCount, Tag);
}

DebugSetting DebugSetting::FromText(std::string_view text) {
    DebugSetting setting;
    for (const std::string& line : Split(text, "\r\n", EmptyPieces::Drop)) {
        // A second equals sign makes a third piece, so "Tag = A=B" is invalid.
        const std::vector<std::string> nameAndValue = Split(line, "=");
        const bool isValid =
            nameAndValue.size() == 2 && SetValue(setting, Trim(nameAndValue[0]), Trim(nameAndValue[1]));
        if (!isValid) throw std::runtime_error(Format("DebugSetting.txt: invalid line '{0}'", line));
    }
    return setting;
}

}  // namespace Orvanta
