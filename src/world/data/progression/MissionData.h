#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// What races are measured by.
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
    std::string TitleKey = Column("title_key").In(Texts);  // {0} is the measure_value, {1} the item
    std::string DescKey = Column("desc_key").In(Texts);
    std::string IconPath = Column("icon_path");
    std::vector<std::string> RewardIds = Column("reward_ids").In("RewardData");
    Orvanta::MissionType MissionType = Column("mission_type");
    MissionMergeType MergeType = Column("merge_type");  // of one race with those before
    MissionMeasureType MeasureType = Column("measure_type");
    int MeasureValue = Column("measure_value");  // to reach
    MissionPropertyType PropertyType = Column("property_type").Default(MissionPropertyType::None);
    int PropertyValue = Column("property_value").Default(0);  // only what was done with it counts

    std::string Title() const;
};

namespace DataManager {
// With those of the battle pass and of the daily puzzle. Nobody shows or rewards the lifetime ones yet.
inline const Table<MissionData, &MissionData::TaskId> DailyMissionData{"DailyMissionData"};
inline const Table<MissionData, &MissionData::TaskId> LifetimeMissionData{"LifetimeMissionData"};
}  // namespace DataManager

}  // namespace Orvanta
