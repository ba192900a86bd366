/*
 * Carries stats and table constants over into the character controller, which moves the agent by
 * them. SetStats swaps the storage, loads the constants and then calls UpdateStats, which can also
 * be called alone when only stat values have changed. The controller holds copies, so a changed
 * stat has no effect on movement until UpdateStats runs again. _cc must be set before either call.
 */
#include <algorithm>

#include "data/constants/GamePlayConsts.h"
#include "simulation/actor/Agent.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "simulation/stats/StatsStorage.h"

namespace Orvanta {

void Agent::SetStats(std::shared_ptr<StatsStorage> stats) {
    _statsStorage = std::move(stats);
    // The reference covers only the SystemConstData part of the controller, so the assignment
    // below replaces these constants and leaves the rest of it alone.
    SystemConstData& constantsOfAllAgents = *_cc;
    constantsOfAllAgents = *DataManager::SystemConsts;
    _cc->Gravity = DataManager::EnvConsts->Gravity;
    _cc->DoubleJumpDelay = DataManager::GamePlay->DoubleJumpDelay;
    // Must follow the new storage and the constants: it reads Stats() and writes its results over
    // what was loaded before.
    UpdateStats();
}

// Copies the stats that affect movement to the character controller.
void Agent::UpdateStats() {
    using Tuning = MovementTuning;
    // Pairs each stat with the field that receives it, as a pointer to member. A further stat that
    // is copied unchanged needs just one more row here.
    static constexpr std::pair<StatType, float Tuning::*> copiedStats[] = {
        {StatType::MaxSpeed, &Tuning::MaxSpeed},
        {StatType::Endurance, &Tuning::Endurance},
        {StatType::WireShootingSpeed, &Tuning::WireShootingSpeed},
        {StatType::WireStartMovingSpeed, &Tuning::WireStartMovingSpeed},
        {StatType::WireMovingAccel, &Tuning::WireMovingAccel},
        {StatType::GroundMaxSpeed, &Tuning::GroundMaxSpeed},
        {StatType::AirMaxSpeed, &Tuning::AirMaxSpeed},
        {StatType::SlopeMaxSpeed, &Tuning::SlopeMaxSpeed},
        {StatType::GroundFriction, &Tuning::GroundFriction},
        {StatType::AirFriction, &Tuning::AirFriction},
        {StatType::SlopeFriction, &Tuning::SlopeFriction},
        {StatType::WallSlideFriction, &Tuning::WallSlideFriction},
        {StatType::WallClimbFriction, &Tuning::WallClimbFriction},
        {StatType::GravityRatio, &Tuning::GravityRatio},
        {StatType::GroundAccel, &Tuning::GroundAccel},
        {StatType::AirAccel, &Tuning::AirAccel},
        {StatType::SlideBrake, &Tuning::SlideBrake},
        {StatType::GroundDeceleration, &Tuning::GroundDeceleration},
        {StatType::AirDeceleration, &Tuning::AirDeceleration},
        {StatType::AirMaxSpeedLerpSpeed, &Tuning::AirMaxSpeedLerpSpeed},
        {StatType::GroundMaxSpeedLerpSpeed, &Tuning::GroundMaxSpeedLerpSpeed},
        {StatType::SlopeMaxSpeedLerpSpeed, &Tuning::SlopeMaxSpeedLerpSpeed},
        {StatType::GroundToAirDelay, &Tuning::GroundToAirDelay},
    };
    Tuning& tuning = *_cc;  // a base class of the character controller
    // Overwrites the fields instead of adding to them, so repeated calls don't pile up.
    for (const auto& [stat, field] : copiedStats) tuning.*field = Stats().GetValue(stat);
    // Buffs can reduce a speed by more than its value, but a speed must not be negative.
    for (float* speed :
        {&tuning.MaxSpeed, &tuning.GroundMaxSpeed, &tuning.AirMaxSpeed, &tuning.SlopeMaxSpeed})
        *speed = std::max(*speed, 0.f);
    // Turns a number into a switch: 0 or less is off, anything above is on.
    tuning.Climbing = Stats().GetValue(StatType::Climbing) > 0;
    // This stat is a change to the environment's value, not a replacement: 20 from the table and a
    // stat of -5 give 15.
    tuning.FallMaxSpeed = DataManager::EnvConsts->FallMaxSpeed + Stats().GetValue(StatType::FallMaxSpeed);
}

}  // namespace Orvanta
