/*
 * Turns a requested boost into changes of the agent's mover: its velocity, its speed limits, its
 * effects and sometimes a sound. StartBoost derives a direction from the angle, and the kind then
 * decides whether this direction, the given velocity or neither is used. The mover's Move reads
 * the velocity at the start of a step. Changes of the movement state also arrive here, and either
 * start a boost or run the hero's callback.
 */
#include "simulation/movement/BoostController.h"

#include <numbers>

#include "interfaces/Sounds.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

using BoostController::KindType;

// Shows the two effects of an instant boost: one that is turned into the direction of the boost, and one that
// isn't.
static void ShowInstantBoost(OVNetworkCharacterController& mover, float boostAngle) {
    const Vector3 towardsBoost{180 - boostAngle, 90, 90};
    mover.ShowBoost(KindType::Instant, towardsBoost);
    mover.ShowBoost(KindType::Instant);
}

void BoostTrigger::StartBoost(const BoostController::Param& boost) {
    OVNetworkCharacterController& mover = boost.Agent.NetworkCC();
    const float radians = boost.Angle * float(std::numbers::pi / 180);
    const Vector3 direction{std::cos(radians), std::sin(radians)};
    constexpr Vector2 facingByInput;  // zero: the runner faces where the player steers
    // At 90 degrees, rounding can leave a tiny x, whose sign would otherwise choose a side. At 180
    // degrees, x is -1 and the runner faces left.
    const bool isVertical = std::abs(direction.x) <= 0.1f;
    const Vector2 facing = isVertical ? facingByInput : Vector2{std::copysign(1.f, direction.x), 0};

    switch (boost.Kind) {
        case KindType::Instant:
            mover.InstantBoost(facing);
            mover.Velocity = direction * mover.BoostAdditionalSpeed;  // replaces the previous velocity
            ShowInstantBoost(mover, boost.Angle);
            Sounds->Play(SoundName::Boost, boost.Agent.Object(), SameClipPlayType::StopAndPlay);
            break;
        case KindType::Timing:  // has no effect
            break;
        case KindType::Buff:
            mover.BuffBoost();
            mover.ShowBoost(KindType::Buff);
            break;
        case KindType::WireBoost:
            mover.Velocity += boost.Velocity;
            break;
        case KindType::Wind:
            mover.InstantBoost(facing);
            mover.Velocity = direction * mover.WindBoostAdditionalSpeed;
            break;
        case KindType::SmallBoost:
            mover.InstantBoost(facingByInput);
            mover.Velocity = boost.Velocity;
            // BeginStep replaces the vertical speed of a grounded runner by at least 0, so a boost
            // with y = -5 would lose its downward part.
            mover.IsGrounded = false;
            if (!boost.Silent) mover.PlaySmallBoostSound();
            break;
        case KindType::Counter:
            mover.InstantBoost(facingByInput);
            mover.Velocity = boost.Velocity;
            mover.IsGrounded = false;
            mover.ShowBoost(KindType::Counter);
            break;
    }
}

bool BoostTrigger::SlopeCondition(const Agent& agent) {
    const OVNetworkCharacterController& mover = agent.NetworkCC();
    const bool runsFastToTheRight = mover.Velocity->x >= mover.GroundMaxSpeed;
    // Unlike OnSlope, ProbeGround leaves Fields.Below unchanged, so this check doesn't affect the
    // next step.
    return runsFastToTheRight && mover.IsSlope(mover.ProbeGround());
}

void BoostTrigger::OnMovementStateChanged(OVHeroController& hero) {
    const bool jumpsOffSlope = hero.MovementState == MovementStates::Jumping && SlopeCondition(hero);
    if (jumpsOffSlope)
        StartBoost({.Kind = KindType::Timing, .Agent = hero});
    else if (hero.MovementStateChangedAction)
        hero.MovementStateChangedAction();
}

}  // namespace Orvanta
