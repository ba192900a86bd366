#pragma once

#include <string>
#include <vector>

#include "account/UserData.h"

namespace Orvanta {

// The reward for one tier of the pass at one step of the season, and whether the player can claim it.
struct BattlePassRewardData {
    std::string TaskId;
    std::vector<std::string> RewardIds;
    int ContentId = 0;  // content of the first reward, the only one that is shown; 0 if there is none
    int Amount = 0;
    BattlePassType Tier{};
    int MissingPoints = 0;      // points that the player lacks for the step
    bool IsTierLocked = false;  // the player's pass has a lower tier
    bool IsLocked = false;      // the step isn't reached, or it is repeatable and must be earned again
    bool IsClaimed = false;
    bool IsClaimable = false;

    BattlePassRewardData() = default;
    BattlePassRewardData(const BattlePassData& row, const UserData& player, bool isRepeatable);
};

// A step of the season.
struct BattlePassTrackSlotData {
    int Step = 0;          // the number of the step, from 1
    int TargetPoints = 0;  // the points that the player must have earned in the season
    bool IsRepeatableStep = false;
    bool IsReached = false;
    // Whether the player can buy this step with gems instead of earning its points. True for the next step,
    // unless it is the last one.
    bool CanBeSkipped = false;
    std::vector<BattlePassRewardData> Rewards;  // at most one for each tier

    // Returns the step's number as text, such as "30". The last step is repeatable, and its text is the
    // previous number with a plus: step 31 is shown as "30+".
    std::string StepString() const;
    bool HasClaimable() const;
};

namespace BattlePassTrackProvider {

std::vector<BattlePassTrackSlotData> StepData(const UserData& player);  // the steps of the player's season
bool HasClaimable(const UserData& player);

}  // namespace BattlePassTrackProvider
}  // namespace Orvanta
