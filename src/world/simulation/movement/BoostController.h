#pragma once

#include "core/Vector.h"

namespace Orvanta {

class Agent;
class OVHeroController;

// The boosts that speed up an agent. For example, pads, fans, the wire and parries start them. Boosts of the
// kinds Instant, Wind, SmallBoost and Counter turn off gravity and steering for InstantBoostDuration seconds.
namespace BoostController {

enum class KindType {
    Instant,     // sets the velocity along Angle
    Timing,      // no effect
    Buff,        // raises the speed limits for a while
    WireBoost,   // adds Velocity; gravity and steering go on
    Wind,        // like Instant, but with another speed; not used yet
    SmallBoost,  // sets the velocity to Velocity
    Counter,     // like SmallBoost, for a parry that has blocked a hit
};

struct Param {
    KindType Kind;
    Orvanta::Agent& Agent;
    Vector3 Velocity = {};
    float Angle = 0;      // degrees, from +x towards +y
    bool Silent = false;  // SmallBoost plays no sound, because its source does
};

// A boost's visual effect, which is replicated to all peers.
struct EffectParam {
    KindType Kind = KindType::Instant;
    Vector3 Angle;  // Euler degrees; zero if the effect isn't turned
};

}  // namespace BoostController

namespace BoostTrigger {

// Starts a boost. It replaces a running boost of the same kind; only boosts of the kind WireBoost add up.
// Call this function on the authority. The client that controls the runner can call it too, and then shows
// the boost without delay. If only the client starts a boost, the authority corrects that.
void StartBoost(const BoostController::Param& boost);

// Called on every peer when the runner's movement state has changed. If a fast runner has jumped off a
// slope, starts a boost of the kind Timing. Otherwise calls the runner's MovementStateChangedAction.
void OnMovementStateChanged(OVHeroController& hero);
// Returns true if the agent runs on a slope at least as fast as GroundMaxSpeed. Only running to the right
// counts.
bool SlopeCondition(const Agent& agent);

}  // namespace BoostTrigger
}  // namespace Orvanta
