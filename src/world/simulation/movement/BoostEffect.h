#pragma once

#include "core/Vector.h"

namespace Orvanta {

enum class BoostKind { Instant, Timing, Buff, WireBoost, Wind, SmallBoost };

// What everybody sees of a boost.
struct BoostEffect {
    BoostKind Kind = BoostKind::Instant;
    Vector3 Angle;  // Euler degrees; zero leaves the effect as it is
};

}  // namespace Orvanta
