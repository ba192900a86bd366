/*
 * Fills a hero's stats from two data tables: a row for the hero and level, and a parry row that
 * depends on the hero alone. The base class runs first, and the table values are then set on top.
 * A missing row ends the work early, so a hero without a level row gets no parry values either.
 */
#include "simulation/hero/OVHeroStatsStorage.h"

#include "data/heroes/HeroLevelData.h"
#include "data/heroes/HeroParryData.h"

namespace Orvanta {

void OVHeroStatsStorage::InitializeStats(int heroId, PlayerRef player, int level) {
    using enum StatType;
    StatsStorage::InitializeStats(heroId, player, level);

    // Pairs each stat with the float column that supplies it, so another such stat needs just one
    // more entry. SkillInitialGauge appears twice: it is kept as a stat and is also the starting
    // value of SkillGauge, which then changes during play.
    static constexpr std::pair<StatType, float HeroLevelData::*> statsInTable[] = {
        {MaxHp, &HeroLevelData::MaxHp},
        {MaxSpeed, &HeroLevelData::MaxSpeed},
        {Endurance, &HeroLevelData::Endurance},
        {WireShootingSpeed, &HeroLevelData::WireShootingSpeed},
        {WireStartMovingSpeed, &HeroLevelData::WireStartMovingSpeed},
        {WireMovingAccel, &HeroLevelData::WireMovingAccel},
        {GroundMaxSpeed, &HeroLevelData::GroundMaxSpeed},
        {AirMaxSpeed, &HeroLevelData::AirMaxSpeed},
        {SlopeMaxSpeed, &HeroLevelData::SlopeMaxSpeed},
        {GroundFriction, &HeroLevelData::GroundFriction},
        {AirFriction, &HeroLevelData::AirFriction},
        {SlopeFriction, &HeroLevelData::SlopeFriction},
        {WallSlideFriction, &HeroLevelData::WallSlideFriction},
        {WallClimbFriction, &HeroLevelData::WallClimbFriction},
        {GravityRatio, &HeroLevelData::GravityRatio},
        {GroundAccel, &HeroLevelData::GroundAccel},
        {AirAccel, &HeroLevelData::AirAccel},
        {SlideBrake, &HeroLevelData::SlideBrake},
        {GroundDeceleration, &HeroLevelData::GroundDeceleration},
        {AirDeceleration, &HeroLevelData::AirDeceleration},
        {AirMaxSpeedLerpSpeed, &HeroLevelData::AirMaxSpeedLerpSpeed},
        {GroundMaxSpeedLerpSpeed, &HeroLevelData::GroundMaxSpeedLerpSpeed},
        {SlopeMaxSpeedLerpSpeed, &HeroLevelData::SlopeMaxSpeedLerpSpeed},
        {GroundToAirDelay, &HeroLevelData::GroundToAirDelay},
        {SkillGauge, &HeroLevelData::SkillInitialGauge},
        {SkillMaxGauge, &HeroLevelData::SkillMaxGauge},
        {SkillCost, &HeroLevelData::SkillCost},
        {SkillInitialGauge, &HeroLevelData::SkillInitialGauge},
        {SkillRecovery, &HeroLevelData::SkillRecovery},
        {SkillRecoveryOnEnemyDead, &HeroLevelData::SkillRecoveryOnEnemyDead},
        {SkillComboCooldown, &HeroLevelData::ComboCooldown},
    };
    const HeroLevelData* row = DataManager::GetHeroLevelData(heroId, level);
    if (!row) return;
    // Applies the member pointer to the row that was found, so one loop copies every listed
    // column.
    for (const auto& [stat, field] : statsInTable) SetValue(stat, row->*field);

    const HeroParryData* parry = DataManager::HeroesParryData.Find(heroId);
    if (!parry) return;  // this hero can't parry
    // Sets just the stat. The current fill is the replicated ParryGauge of OVHeroController, which
    // this method doesn't touch.
    SetValue(ParryInitialGauge, parry->InitialGauge);
    SetValue(ParryMaxGauge, parry->MaxGauge);
    SetValue(ParryCost, parry->Cost);
    // A rate per second, which UpdateParryGauge multiplies by the tick length and limits to
    // ParryMaxGauge.
    SetValue(ParryRecovery, parry->Recovery);
    SetValue(ParryCooldown, parry->Cooldown);
}

}  // namespace Orvanta
