#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// The room in the lobby, where runners live and earn.
struct RoomUpgradeData {
    int Level = Column("level").Counted();  // from 1, without gaps
    int RunnerSlotCount = Column("runner_slot_count");
    int UpgradeCost = Column("upgrade_cost");  // from the level below
    std::string ThumbnailPath = Column("thumbnail_path");
    std::string RoomAssetPath = Column("room_asset_path");
};

// Runners who do better together.
struct RoomSetOptionData {
    int ID = Column("id");
    std::string SetOptionNameKey = Column("set_option_name_key").In(Texts);
    std::vector<int> HeroIds = Column("hero_ids").SplitAt('|').In("Heroes");
    // Two of them in the room add the first to the room's rate, three the second, and so on.
    std::vector<float> PerformanceRates = Column("performance_rates").SplitAt('|');

    std::string SetOptionName() const;
};

namespace DataManager {
inline const Table<RoomUpgradeData, &RoomUpgradeData::Level> RoomUpgradeData{"RoomUpgradeData"};
inline const Table<RoomSetOptionData, &RoomSetOptionData::ID> RoomSetOptionData{"RoomSetOptionData"};

// The best there is for accounts whose level the table has lost.
const Orvanta::RoomUpgradeData& GetRoom(int level);
}  // namespace DataManager

}  // namespace Orvanta
