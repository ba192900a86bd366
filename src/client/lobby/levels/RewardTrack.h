#pragma once

#include "account/UserData.h"

namespace Orvanta {

// The progress from one level to the next.
struct LevelProgress {
    float Exp = 0;               // since the player has reached the level
    float ExpBetweenLevels = 0;  // 0 at the highest level

    float Fraction() const;    // 0 to 1
    std::string Text() const;  // "40/100"
};

// A level with a reward.
struct LevelRewardSlotData {
    std::string TaskId;
    std::vector<std::string> RewardIds;
    int TargetLevel = 0;
    float TargetRequiredExp = 0;  // in total, not from the previous level
    std::string IconPath;
    std::string TargetStadiumId;    // empty for the mastery levels of runners
    bool IsRewardGettable = false;  // the player can claim the reward now
    bool IsRewarded = false;        // the player has claimed the reward

    // These functions describe the first reward, the only one that is shown.
    std::string RewardName() const;
    std::string RewardAmount() const;  // "×5"; empty for 1
};

// All levels with a reward, of the account or of a runner's mastery, and the player's progress on them.
struct RewardTrack {
    int UserLevel = 0;
    float UserExp = 0;  // in total
    LevelProgress ProgressToNextLevel;
    std::vector<LevelRewardSlotData> RewardSlotDataList;

    static RewardTrack OfAccount(const UserData& player);
    static RewardTrack OfMastery(const UserData& player, int heroId);

    bool IsClaimableRewardExist() const;
    size_t ReachedCount() const;  // the number of levels with a reward that the player has reached
    // Returns the index of the slot to show first: the first reward that can be claimed, or else the last
    // level that the player has reached.
    size_t InitialSlot() const;
    // Returns the player's position on the track of slots, from 0 to 1. A player who has just reached a level
    // is in the middle of this level's slot. After the last level, the position is 1.
    float PassedFraction() const;
};

}  // namespace Orvanta
