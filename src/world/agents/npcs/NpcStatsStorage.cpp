/*
 * Fills a creature's stats from the table row for its id and level. A list pairs each stat with a
 * pointer to a field of NpcLevelData, so that one loop can copy them.
 */
#include "agents/npcs/NpcStatsStorage.h"

#include "data/npcs/NpcData.h"

namespace Orvanta {

void NpcStatsStorage::InitializeStats(std::string_view npcId, PlayerRef player, int level) {
    using enum StatType;
    // The base class goes first, so that the values from the row win over any that it sets.
    StatsStorage::InitializeStats(npcId, player, level);

    // A field of the row that isn't listed here isn't copied by this method.
    static constexpr std::pair<StatType, float NpcLevelData::*> statsInTable[] = {
        {MaxHp, &NpcLevelData::MaxHp},
        {MaxSpeed, &NpcLevelData::MaxSpeed},
        {GroundMaxSpeed, &NpcLevelData::GroundMaxSpeed},
        {AirMaxSpeed, &NpcLevelData::AirMaxSpeed},
        {SlopeMaxSpeed, &NpcLevelData::SlopeMaxSpeed},
        {GroundFriction, &NpcLevelData::GroundFriction},
        {AirFriction, &NpcLevelData::AirFriction},
        {SlopeFriction, &NpcLevelData::SlopeFriction},
        {GravityRatio, &NpcLevelData::GravityRatio},
        {GroundAccel, &NpcLevelData::GroundAccel},
        {AirAccel, &NpcLevelData::AirAccel},
        {GroundDeceleration, &NpcLevelData::GroundDeceleration},
        {AirDeceleration, &NpcLevelData::AirDeceleration},
        {GroundMaxSpeedLerpSpeed, &NpcLevelData::GroundMaxSpeedLerpSpeed},
        {AirMaxSpeedLerpSpeed, &NpcLevelData::AirMaxSpeedLerpSpeed},
        {SlopeMaxSpeedLerpSpeed, &NpcLevelData::SlopeMaxSpeedLerpSpeed},
    };
    const NpcLevelData* row = DataManager::GetNpcLevelData(npcId, level);
    // Without a row, the stats stay as the base class left them.
    if (!row) return;
    for (const auto& [stat, field] : statsInTable) SetValue(stat, row->*field);
}

}  // namespace Orvanta
