#pragma once

#include <algorithm>

namespace Orvanta {

// Returns the row of a level. If the level has no row, returns the row of the highest level. Null if `levels`
// is null.
template <class Levels>
auto AtLevel(const Levels* levels, int level) -> decltype(levels->Find(level)) {
    if (!levels) return nullptr;
    if (const auto* row = levels->Find(std::max(level, 0))) return row;
    const auto isLower = [](const auto& a, const auto& b) { return a.first < b.first; };
    const auto highest = std::max_element(levels->begin(), levels->end(), isLower);
    return &highest->second;
}

}  // namespace Orvanta
