#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>

namespace Orvanta::Backend {

// Adds amounts without overflow: the result is clamped to the range of the protocol's int32 fields.
inline int32_t SaturatingAdd(int32_t a, int64_t b) {
    constexpr int64_t min = std::numeric_limits<int32_t>::min(), max = std::numeric_limits<int32_t>::max();
    return int32_t(std::clamp(a + b, min, max));
}

}  // namespace Orvanta::Backend
