#pragma once

#include <string>
#include <vector>

#include "data/RarityType.h"
#include "data/rewards/ContentDetailData.h"
#include "definition/reward.pb.h"

namespace Orvanta {

// Something that the player has won, as screens show it.
struct RewardSlotData {
    int ContentId = 0;
    Orvanta::ContentType ContentType{};
    Orvanta::RarityType RarityType = Orvanta::RarityType::Common;
    int Amount = 0;
    int ReplacementContentId = 0;  // what it turned into, as the player has it already; 0 if it didn't
    int ReplacementAmount = 0;

    RewardSlotData(const ContentDetailData& content, int amount);
    bool BringsRunner() const;  // his last cards, or all of them at once, as when he is bought
    std::string KindText() const;
};

std::string AmountText(int amount);  // nothing for one

// Each thing once, in the order in which they are shown.
std::vector<RewardSlotData> SumUp(const std::vector<RewardSlotData>& rewards);

// What the backend has given for a task.
using RewardClaims = google::protobuf::RepeatedPtrField<frontend::RewardClaimEntry>;
std::vector<RewardSlotData> ReadRewards(const RewardClaims& claims);

}  // namespace Orvanta
