#pragma once

#include <string>
#include <vector>

#include "data/RarityType.h"
#include "data/rewards/ContentDetailData.h"
#include "definition/reward.pb.h"

namespace Orvanta {

// A reward that the player got, with what screens need to display it.
struct RewardSlotData {
    int ContentId = 0;
    Orvanta::ContentType ContentType{};
    Orvanta::RarityType RarityType = Orvanta::RarityType::Common;
    int Amount = 0;
    // The content that the player got instead, because they already had this one. 0 if there is none.
    int ReplacementContentId = 0;
    int ReplacementAmount = 0;

    RewardSlotData(const ContentDetailData& content, int amount);
    // Returns whether the reward consists of cards that have unlocked their runner.
    bool HasUnlockedRunner() const;
    std::string TypeText() const;
};

std::string AmountText(int amount);  // "×3"; empty for 1

// Adds up the amounts of equal rewards, and sorts the rewards for display.
std::vector<RewardSlotData> MergeAndSortRewards(const std::vector<RewardSlotData>& rewards);

// The rewards that the backend has granted, as its responses contain them.
using RewardClaims = google::protobuf::RepeatedPtrField<frontend::RewardClaimEntry>;
std::vector<RewardSlotData> ReadRewards(const RewardClaims& claims);

}  // namespace Orvanta
