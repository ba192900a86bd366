#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// Who pays for a room full of good runners.
struct SponsorshipData {
    int ID = Column("id");
    std::string SponsorshipNameKey = Column("sponsorship_name_key").In(Texts);
    std::string SponsorshipIconPath = Column("sponsorship_icon_path");
    int UnlockStadium = Column("unlock_stadium");            // the order of the stadium
    float TargetPerformance = Column("target_performance");  // in all, over the time that it takes
    std::vector<int> SponsorshipRewardIds =
        Column("sponsorship_reward_ids").SplitAt('|').In("SponsorshipRewardData");  // lowest target first

    std::string SponsorshipName() const;
    bool IsActive() const;  // else nobody can accept it yet
};

struct SponsorshipRewardData {
    int ID = Column("id");
    int TargetPerformance = Column("target_performance");  // that the room must have when it ends
    std::vector<int> RewardIds = Column("reward_ids").SplitAt('|').In("RewardData");
};

namespace DataManager {
inline const Table<SponsorshipData, &SponsorshipData::ID> SponsorshipData{"SponsorshipData"};
inline const Table<SponsorshipRewardData, &SponsorshipRewardData::ID> SponsorshipRewardData{
    "SponsorshipRewardData"};
}  // namespace DataManager

}  // namespace Orvanta
