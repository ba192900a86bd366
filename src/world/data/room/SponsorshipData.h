#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// A sponsor, who rewards the player when the runners in the room have performed enough.
struct SponsorshipData {
    int ID = Column("id");
    std::string SponsorshipNameKey = Column("sponsorship_name_key").In(Texts);
    std::string SponsorshipIconPath = Column("sponsorship_icon_path");
    int UnlockStadium = Column("unlock_stadium");            // `order` of a stadium
    float TargetPerformance = Column("target_performance");  // progress at which the sponsorship is complete
    std::vector<int> SponsorshipRewardIds =
        Column("sponsorship_reward_ids").SplitAt('|').In("SponsorshipRewardData");  // lowest target first

    std::string SponsorshipName() const;
    bool IsActive() const;  // false if players can't accept it yet
};

struct SponsorshipRewardData {
    int ID = Column("id");
    // At the end of the sponsorship, the player gets these rewards if the performance of the runners who are
    // in the room at that moment is at least this value.
    int TargetPerformance = Column("target_performance");
    std::vector<int> RewardIds = Column("reward_ids").SplitAt('|').In("RewardData");
};

namespace DataManager {
inline const Table<SponsorshipData, &SponsorshipData::ID> SponsorshipData{"SponsorshipData"};
inline const Table<SponsorshipRewardData, &SponsorshipRewardData::ID> SponsorshipRewardData{
    "SponsorshipRewardData"};
}  // namespace DataManager

}  // namespace Orvanta
