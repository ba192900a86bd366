#pragma once

#include <algorithm>

namespace Orvanta {

// Returns the row of a level. If there is none, returns the row of the highest level. Null if `levels` is
// null.
template <class Levels>
auto AtLevel(const Levels* levels, int level) -> decltype(levels->Find(level)) {
    if (!levels) return nullptr;
    if (const auto* row = levels->Find(std::max(level, 0))) return row;
    const auto byLevel = [](const auto& a, const auto& b) { return a.first < b.first; };
    return &std::max_element(levels->begin(), levels->end(), byLevel)->second;
}

}  // namespace Orvanta
