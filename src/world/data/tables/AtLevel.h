#pragma once

#include <algorithm>

namespace Orvanta {

// The row of a level in a table by levels. A level that isn't there reads as the highest.
template <class Levels>
auto AtLevel(const Levels* levels, int level) -> decltype(levels->Find(level)) {
    if (!levels) return nullptr;
    if (const auto* row = levels->Find(std::max(level, 0))) return row;
    const auto byLevel = [](const auto& a, const auto& b) { return a.first < b.first; };
    return &std::max_element(levels->begin(), levels->end(), byLevel)->second;
}

}  // namespace Orvanta
