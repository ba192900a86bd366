#pragma once

#include <functional>
#include <string>
#include <vector>

#include "lobby/rewards/LootBoxRewardUI.h"
#include "lobby/rewards/RewardSlotData.h"

namespace Orvanta {

// What the player has been given, as it is shown: boxes one after the other, then the rest.
class Winnings {
public:
    // `claims` is what the backend has given for these rewards of the tables. The first box of all that has `rolls` climbs to its
    // tier with them.
    void Add(const std::vector<std::string>& rewardIds, const RewardClaims& claims, int rolls = 0);
    // Boxes are remembered until they have been seen: the game may end while one is opened.
    void Show(const std::function<void()>& onSeen) const;
    static Winnings LeftUnseen();  // by this player
    bool HasBoxes() const { return !_boxes.empty(); }

private:
    struct Gift {
        std::vector<std::string> RewardIds;
        RewardClaims Claims;
        int Rolls = 0;
    };
    void Remember() const;

    std::vector<Gift> _gifts;
    std::vector<LootBoxReward> _boxes;
    std::vector<RewardSlotData> _rewards;
};

}  // namespace Orvanta
