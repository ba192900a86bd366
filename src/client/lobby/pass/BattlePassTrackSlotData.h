#pragma once

#include <string>
#include <vector>

#include "account/UserData.h"

namespace Orvanta {

// What a tier of the pass gives at a step.
struct BattlePassRewardData {
    std::string TaskId;
    std::vector<std::string> RewardIds;
    int ContentId = 0;  // the first of them, which is shown; 0 if there is none
    int Amount = 0;
    BattlePassType Tier{};
    int MissingPoints = 0;      // until its step is reached
    bool IsTierLocked = false;  // the player has a lower pass
    bool IsLocked = false;  // not reached yet; what can be had again waits until it is earned again
    bool IsClaimed = false;
    bool IsClaimable = false;

    BattlePassRewardData() = default;
    BattlePassRewardData(const BattlePassData& row, const UserData& player, bool isRepeatable);
};

// A step on the way through the season.
struct BattlePassTrackSlotData {
    int Step = 0;
    int TargetPoints = 0;
    bool IsRepeatableStep = false;
    bool IsReached = false;
    bool CanBeSkipped = false;                  // it is the next one, and not one of the last two
    std::vector<BattlePassRewardData> Rewards;  // one for each tier at most

    std::string StepString() const;  // the last one is "30+"
    bool HasClaimable() const;
};

namespace BattlePassTrackProvider {

std::vector<BattlePassTrackSlotData> StepData(const UserData& player);  // of the player's season
bool HasClaimable(const UserData& player);

}  // namespace BattlePassTrackProvider
}  // namespace Orvanta
