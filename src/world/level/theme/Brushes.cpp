#include "level/theme/Brushes.h"

#include <algorithm>

namespace Orvanta {

namespace {

template <class Flags>
using NamedFlags = std::initializer_list<std::pair<std::string_view, Flags>>;

template <class Flags>
void ReadFlags(const TemplateValue& from, Flags& into, NamedFlags<Flags> namedFlags) {
    into = Flags::None;
    for (size_t i = 0; i < from.Count(); ++i) {
        const auto found =
            std::ranges::find(namedFlags, from[i].Text(), &std::pair<std::string_view, Flags>::first);
        if (found == namedFlags.end()) {
            std::vector<std::string_view> validNames;
            for (const auto& [name, flag] : namedFlags) validNames.push_back(name);
            from[i].FailAsUnknownName(validNames);
        }
        into = Flags(int32_t(into) | int32_t(found->second));
    }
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
    static const std::vector<UserClimbPattern> none;
    if (direction == ClimbDirection::None) return none;
    return direction == ClimbDirection::Left ? LeftClimbsByPatterns : RightClimbsByPatterns;
}

}  // namespace Orvanta
