#pragma once

#include "core/Vector.h"

namespace Orvanta {

class Agent;
class OVHeroController;

// Everything that speeds a runner up: pads, items, skills, the wire, a parry.
namespace BoostController {

enum class KindType {
    Instant,     // along Angle
    Timing,      // nothing but its end
    Buff,        // higher limits for a while
    WireBoost,   // Velocity on top, and nothing else: he falls and jumps as he would
    Wind,        // along Angle, but slower
    SmallBoost,  // Velocity instead of his own
    Counter,     // the same, out of a parry
};

struct Param {
    KindType Kind;
    Orvanta::Agent& Agent;
    Vector3 Velocity = {};
    float Angle = 0;      // degrees, from +x towards +y
    bool Silent = false;  // what boosts him has a sound of its own
};

// What everybody sees of it.
struct EffectParam {
    KindType Kind = KindType::Instant;
    Vector3 Angle;  // Euler degrees; zero leaves the effect as it is
};

}  // namespace BoostController

namespace BoostTrigger {

// They don't add up: a new one takes the place of the last of its sort. Only the authority's last.
void StartBoost(const BoostController::Param& boost);

// The runner's movement state has changed, on any peer.
void OnMovementStateChanged(OVHeroController& hero);
// He runs to the right on a slope, at full speed.
bool SlopeCondition(const Agent& agent);

}  // namespace BoostTrigger
}  // namespace Orvanta
