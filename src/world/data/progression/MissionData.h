#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// What a mission counts.
enum class MissionType {
    None,
    RoundWin,
    GameWin,
    ItemAttack,
    ItemHit,
    FlyDistance,
    KeepSpeed,
    GroggyEnemy,
    KeepRank,
    TotalMoveDistance,
    TotalItemUse,
    TotalSkillUse,
    AcquireItemBox,
    TotalDamageDealt,
    TotalDamageTaken,
    MatchCount,
};
enum class MissionMergeType { None, Min, Max, Total };
enum class MissionMeasureType { None, Count, Time, Distance, Damage };
enum class MissionPropertyType { None, Hero, Rank, TargetCount, Item, MatchType };

struct MissionData {
    std::string TaskId = Column("task_id");
    std::vector<std::string> PreReqIds = Column("prereq_ids").SplitAt('|').In(Itself);  // not used yet
    std::string TitleKey = Column("title_key").In(Texts);  // {0} is MeasureValue, {1} the item's name
    std::string DescKey = Column("desc_key").In(Texts);
    std::string IconPath = Column("icon_path");
    std::vector<std::string> RewardIds = Column("reward_ids").In("RewardData");
    Orvanta::MissionType MissionType = Column("mission_type");
    MissionMergeType MergeType = Column("merge_type");  // how results of several matches are combined
    MissionMeasureType MeasureType = Column("measure_type");
    int MeasureValue = Column("measure_value");  // the value to reach
    MissionPropertyType PropertyType = Column("property_type").Default(MissionPropertyType::None);
    int PropertyValue = Column("property_value").Default(0);  // only results with this property count

    std::string Title() const;
};

namespace DataManager {
// The daily missions, the missions of the battle pass, and the mission of the daily puzzle.
inline const Table<MissionData, &MissionData::TaskId> DailyMissionData{"DailyMissionData"};
// Not used yet.
inline const Table<MissionData, &MissionData::TaskId> LifetimeMissionData{"LifetimeMissionData"};
}  // namespace DataManager

}  // namespace Orvanta
