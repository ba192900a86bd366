#pragma once

#include <functional>
#include <string>
#include <vector>

#include "lobby/rewards/LootBoxRewardUI.h"
#include "lobby/rewards/RewardSlotData.h"

namespace Orvanta {

// Collects rewards that the player has received, and shows them: first the boxes, then the rest.
class Winnings {
public:
    // Adds rewards. `rewardIds` are their ids in the tables, and `claims` is what the backend has granted for
    // them. If there are boxes among the rewards, the player can roll the first box `rollCount` times before
    // it opens, to raise the tier that it shows; see MatchLootBox. `rollCount` is ignored if a box with rolls
    // was added earlier.
    void Add(const std::vector<std::string>& rewardIds, const RewardClaims& claims, int rollCount = 0);
    // Shows all rewards, then calls `onSeen`. If there are boxes, all rewards are stored on the device until
    // the player has opened the boxes, since the player may close the game before that.
    void Show(const std::function<void()>& onSeen) const;
    // Returns the boxes and rewards that Show has stored, if they belong to this player, and removes them
    // from the device.
    static Winnings LoadAndRemoveUnseen();
    bool HasBoxes() const { return !_boxes.empty(); }

private:
    struct Addition {  // the arguments of one call of Add
        std::vector<std::string> RewardIds;
        RewardClaims Claims;
        int RollCount = 0;
    };
    void AddBox(LootBoxTier tier, std::vector<RewardSlotData> contents, int rollCount);
    void StoreUnseen() const;
    void AddAndRemoveStored(const std::string& key);

    std::vector<Addition> _additions;
    std::vector<LootBoxReward> _boxes;
    std::vector<RewardSlotData> _rewards;
};

}  // namespace Orvanta
