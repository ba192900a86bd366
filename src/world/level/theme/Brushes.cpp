/*
 * Turns the name lists of theme files into pattern flags, and selects the climb patterns for a
 * direction. Each ReadValue overload hands its table of names to ReadFlags, which looks the names
 * up one by one and joins their bits.
 */
#include "level/theme/Brushes.h"

namespace Orvanta {

namespace {

template <class Flags>
using NamedFlags = std::initializer_list<std::pair<std::string_view, Flags>>;

// Returns the flag with this name. If there is none, throws an error that lists the valid names.
template <class Flags>
Flags FindFlag(const TemplateValue& name, NamedFlags<Flags> namedFlags) {
    // Collected during the search, so it holds the whole table by the time the error needs it.
    std::vector<std::string_view> validNames;
    for (const auto& [validName, flag] : namedFlags) {
        if (validName == name.Text()) return flag;
        validNames.push_back(validName);
    }
    name.FailAsUnknownName(validNames);
}

// Joins the flags with a bitwise or: ["BlockN", "BlockE"] gives 1 | 16 = 17. Duplicates change
// nothing, and an empty list gives None, the pattern without neighbours.
template <class Flags>
void ReadFlags(const TemplateValue& names, Flags& into, NamedFlags<Flags> namedFlags) {
    // Flags that `into` held before must not mix with those of the list.
    into = Flags::None;
    for (size_t i = 0; i < names.Count(); ++i)
        into = Flags(int32_t(into) | int32_t(FindFlag(names[i], namedFlags)));
}

}  // namespace

void ReadValue(const TemplateValue& from, TilePattern& into) {
    using enum TilePattern;
    ReadFlags(from, into,
        {{"BlockN", BlockN}, {"BlockNE", BlockNE}, {"BlockE", BlockE}, {"BlockSE", BlockSE},
            {"BlockS", BlockS}, {"BlockSW", BlockSW}, {"BlockW", BlockW}, {"BlockNW", BlockNW},
            {"RampN", RampN}, {"RampNE", RampNE}, {"RampE", RampE}, {"RampSE", RampSE}, {"RampS", RampS},
            {"RampSW", RampSW}, {"RampW", RampW}, {"RampNW", RampNW}});
}
void ReadValue(const TemplateValue& from, WirePattern& into) {
    ReadFlags(from, into, {{"W", WirePattern::W}, {"E", WirePattern::E}});
}
void ReadValue(const TemplateValue& from, ClimbPattern& into) {
    ReadFlags(from, into, {{"N", ClimbPattern::N}, {"S", ClimbPattern::S}});
}

const std::vector<UserClimbPattern>& UserClimbBrush::PatternsOf(ClimbDirection direction) const {
    // Static because the function returns a reference, which must stay valid after the call.
    static const std::vector<UserClimbPattern> none;
    // Without this check, None would get the right-hand patterns. With the empty list,
    // GetMatchedStyle finds no entry and throws.
    if (direction == ClimbDirection::None) return none;
    return direction == ClimbDirection::Left ? LeftClimbsByPatterns : RightClimbsByPatterns;
}

}  // namespace Orvanta
