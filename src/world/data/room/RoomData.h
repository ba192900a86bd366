#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// A level of the player's room in the lobby, in which runners live and perform for sponsors.
struct RoomUpgradeData {
    int Level = Column("level").Counted();  // from 1, without gaps
    int RunnerSlotCount = Column("runner_slot_count");
    int UpgradeCost = Column("upgrade_cost");  // gold for the upgrade to this level
    std::string ThumbnailPath = Column("thumbnail_path");
    std::string RoomAssetPath = Column("room_asset_path");
};

// A set of heroes whose performance is better if several of them live in the room.
struct RoomSetOptionData {
    int ID = Column("id");
    std::string SetOptionNameKey = Column("set_option_name_key").In(Texts);
    std::vector<int> HeroIds = Column("hero_ids").SplitAt('|').In("Heroes");
    // The bonus if two heroes of the set live in the room, the bonus if three do, and so on. 0.1 is 10 %.
    std::vector<float> PerformanceRates = Column("performance_rates").SplitAt('|');

    std::string SetOptionName() const;
};

namespace DataManager {
inline const Table<RoomUpgradeData, &RoomUpgradeData::Level> RoomUpgradeData{"RoomUpgradeData"};
inline const Table<RoomSetOptionData, &RoomSetOptionData::ID> RoomSetOptionData{"RoomSetOptionData"};

// Returns the room at a level. If the table lacks the level, returns the nearest one.
const Orvanta::RoomUpgradeData& GetRoom(int level);
}  // namespace DataManager

}  // namespace Orvanta
