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
    // them. Only the first box that is added with `rolls` climbs to its tier.
    void Add(const std::vector<std::string>& rewardIds, const RewardClaims& claims, int rolls = 0);
    // Shows all rewards, then calls `onSeen`. Boxes are stored on the device until the player has seen them,
    // since the game may end before that.
    void Show(const std::function<void()>& onSeen) const;
    // Returns the boxes and rewards that Show has stored, if they belong to this player, and removes them
    // from the device.
    static Winnings LoadUnseen();
    bool HasBoxes() const { return !_boxes.empty(); }

private:
    struct Gift {
        std::vector<std::string> RewardIds;
        RewardClaims Claims;
        int Rolls = 0;
    };
    void StoreUnseen() const;

    std::vector<Gift> _gifts;
    std::vector<LootBoxReward> _boxes;
    std::vector<RewardSlotData> _rewards;
};

}  // namespace Orvanta
