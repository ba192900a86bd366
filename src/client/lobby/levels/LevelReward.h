#pragma once

#include "account/UserData.h"

namespace Orvanta {

// The way from one level to the next, and how much of it is done.
struct LevelSection {
    float Exp = 0;
    float RequiredExp = 0;  // 0 at the highest level

    float Progress() const;    // 0 to 1
    std::string Text() const;  // "40/100"
};

// A level that brings something.
struct LevelRewardSlotData {
    std::string TaskId;
    std::vector<std::string> RewardIds;
    int TargetLevel = 0;
    float TargetRequiredExp = 0;  // in all
    std::string IconPath;
    std::string TargetStadiumId;  // none on the tracks of runners
    bool IsRewardGettable = false, IsRewarded = false;

    // Of its first reward, which stands for all.
    std::string RewardName() const;
    std::string RewardAmount() const;  // "×5"; nothing for one
};

// A track of levels, as far as the player has come on it.
struct LevelReward {
    int UserLevel = 0;
    float UserExp = 0;  // in all
    LevelSection Section;
    std::vector<LevelRewardSlotData> RewardSlotDataList;

    static LevelReward OfAccount(const UserData& player);
    static LevelReward OfMastery(const UserData& player, int heroId);

    bool IsClaimableRewardExist() const;
    // Where to look first: what can be claimed, or else the last level that was reached.
    size_t CurrentSlot() const;
    // Where the player is between the first slot and the last, from 0 to 1. Whoever has reached the nth level stands in the
    // middle of the nth slot.
    float Ratio() const;

private:
    size_t ReachedCount() const;
};

}  // namespace Orvanta
