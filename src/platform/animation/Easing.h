#pragma once

#include <algorithm>

namespace Orvanta {

// The speed of a change from 0 to 1: constant, or slow at the start (In), at the end (Out) or at both.
enum class Ease { Linear, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic };

// Returns the progress of the change, from 0 to 1, when the fraction `t` of its duration has passed.
constexpr float Eased(Ease ease, float t) {
    t = std::clamp(t, 0.f, 1.f);
    const float remaining = 1 - t;
    switch (ease) {
        case Ease::Linear:
            return t;
        case Ease::InQuad:
            return t * t;
        case Ease::OutQuad:
            return 1 - remaining * remaining;
        case Ease::InOutQuad:
            return t < 0.5f ? 2 * t * t : 1 - 2 * remaining * remaining;
        case Ease::InCubic:
            return t * t * t;
        case Ease::OutCubic:
            return 1 - remaining * remaining * remaining;
        case Ease::InOutCubic:
            return t < 0.5f ? 4 * t * t * t : 1 - 4 * remaining * remaining * remaining;
    }
    return t;
}

}  // namespace Orvanta
