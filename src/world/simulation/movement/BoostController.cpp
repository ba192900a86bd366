#include "simulation/movement/BoostController.h"

#include <numbers>

#include "interfaces/Sounds.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

using BoostController::KindType;

void BoostTrigger::StartBoost(const BoostController::Param& boost) {
    OVNetworkCharacterController& mover = boost.Agent.NetworkCC();
    const float angle = boost.Angle * float(std::numbers::pi / 180);
    const Vector3 direction{std::cos(angle), std::sin(angle)};
    const bool isVertical = std::abs(direction.x) <= 0.1f;  // then the runner keeps its facing
    const Vector2 facing{isVertical ? 0.f : std::copysign(1.f, direction.x), 0};
    GameObject& runner = boost.Agent.Object();

    switch (boost.Kind) {
        case KindType::Instant:
            mover.InstantBoost(facing);
            mover.Velocity = direction * mover.BoostAdditionalSpeed;
            mover.ShowBoost(KindType::Instant, {180 - boost.Angle, 90, 90});
            mover.ShowBoost(KindType::Instant);
            Sounds->Play(SoundName::Boost, runner, SameClipPlayType::StopAndPlay);
            break;
        case KindType::Timing:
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
            mover.InstantBoost({});
            mover.Velocity = boost.Velocity;
            mover.IsGrounded = false;
            if (!boost.Silent) mover.PlaySmallBoostSound();
            break;
        case KindType::Counter:
            mover.InstantBoost({});
            mover.Velocity = boost.Velocity;
            mover.IsGrounded = false;
            mover.ShowBoost(KindType::Counter);
            break;
    }
}

bool BoostTrigger::SlopeCondition(const Agent& agent) {
    const OVNetworkCharacterController& mover = agent.NetworkCC();
    return mover.Velocity->x >= mover.GroundMaxSpeed && mover.IsSlope(mover.ProbeGround());
}

void BoostTrigger::OnMovementStateChanged(OVHeroController& hero) {
    if (hero.MovementState == MovementStates::Jumping && SlopeCondition(hero))
        StartBoost({KindType::Timing, hero});
    else if (hero.MovementStateChangedAction)
        hero.MovementStateChangedAction();
}

}  // namespace Orvanta
