#include "lobby/levels/RewardTrack.h"

#include <algorithm>
#include <ranges>

#include "core/Text.h"
#include "data/heroes/HeroData.h"
#include "data/localization/LocalizationManager.h"
#include "data/progression/AccountLevelData.h"
#include "data/progression/MasteryLevelData.h"
#include "lobby/rewards/RewardSlotData.h"

namespace Orvanta {

namespace {

// Returns the levels that have a reward, the lowest first. `levelTable` contains the account's levels or a
// runner's mastery levels.
std::vector<LevelRewardSlotData> FindLevelsWithReward(const auto& levelTable, const UserData& player) {
    std::vector<LevelRewardSlotData> slots;
    for (const auto& [levelNumber, level] : levelTable) {
        if (!level.HasReward()) continue;
        LevelRewardSlotData& slot = slots.emplace_back();
        slot.TaskId = level.TaskId;
        slot.RewardIds = level.RewardIds;
        slot.TargetLevel = levelNumber;
        // The first level requires no experience. But its reward can be claimed only after the first run, so
        // the player needs at least 1.
        slot.TargetRequiredExp = float(std::max(level.RequiredExp, 1));
        slot.IconPath = level.IconPath();
        slot.IsRewardGettable = player.HasClaimable(level.TaskId);
        slot.IsRewarded = player.HasClaimed(level.TaskId);
        // Mastery levels belong to no stadium, so their table doesn't have this column.
        if constexpr (requires { level.TargetStadiumId; }) slot.TargetStadiumId = level.TargetStadiumId;
    }
    std::ranges::sort(slots, {}, &LevelRewardSlotData::TargetLevel);
    return slots;
}

}  // namespace

float LevelProgress::Fraction() const {
    return ExpBetweenLevels > 0 ? std::clamp(Exp / ExpBetweenLevels, 0.f, 1.f) : 1;
}

std::string LevelProgress::Text() const {
    if (ExpBetweenLevels <= 0) return LocalizationManager::Get(LocalizationKey::UI_PROGRESS_MAX);
    return Format("{0:N0}/{1:N0}", int(Exp), int(ExpBetweenLevels));
}

std::string LevelRewardSlotData::RewardName() const {
    return DataManager::ContentData[DataManager::RewardData[RewardIds.front()].ContentId].ContentName();
}

// Returns the amount as a text such as "×5". Empty for 1, and for enough cards to unlock a runner, because
// the runner is then shown instead of the cards.
std::string LevelRewardSlotData::RewardAmount() const {
    const RewardData& reward = DataManager::RewardData[RewardIds.front()];
    const bool consistsOfCards =
        DataManager::ContentData[reward.ContentId].ContentType == ContentType::RunnerCard;
    const bool unlocksRunner =
        consistsOfCards && reward.Amount >= DataManager::Heroes[reward.ContentId].UnlockCardCost;
    return unlocksRunner ? "" : AmountText(reward.Amount);
}

RewardTrack RewardTrack::OfAccount(const UserData& player) {
    const LevelProgress progressToNextLevel{.Exp = player.ExpFromCurLevel(),
        .ExpBetweenLevels = DataManager::GetRequiredExpOfAccountLevelSection(player.AccountLevel)};
    return {.UserLevel = player.AccountLevel,
        .UserExp = player.Exp,
        .ProgressToNextLevel = progressToNextLevel,
        .RewardSlotDataList = FindLevelsWithReward(*DataManager::AccountLevelData, player)};
}

RewardTrack RewardTrack::OfMastery(const UserData& player, int heroId) {
    // A runner that the player doesn't have is shown at the first mastery level.
    const UserData::HeroData newHero{.HeroId = heroId, .MasteryLevel = 1};
    const UserData::HeroData* playersHero = player.GetHeroData(heroId);
    const UserData::HeroData& hero = playersHero ? *playersHero : newHero;
    const LevelProgress progressToNextLevel{.Exp = hero.ExpFromCurLevel(),
        .ExpBetweenLevels = DataManager::GetRequiredExpOfMasteryLevelSection(heroId, hero.MasteryLevel)};
    RewardTrack track{.UserLevel = hero.MasteryLevel,
        .UserExp = hero.MasteryExp,
        .ProgressToNextLevel = progressToNextLevel};
    const auto* masteryLevels = DataManager::MasteryLevelData.Find(heroId);
    if (masteryLevels) track.RewardSlotDataList = FindLevelsWithReward(*masteryLevels, player);
    return track;
}

bool RewardTrack::IsClaimableRewardExist() const {
    return std::ranges::any_of(RewardSlotDataList, &LevelRewardSlotData::IsRewardGettable);
}

size_t RewardTrack::ReachedCount() const {
    return size_t(std::ranges::count_if(
        RewardSlotDataList, [this](const auto& slot) { return slot.TargetRequiredExp <= UserExp; }));
}

size_t RewardTrack::InitialSlot() const {
    const auto claimable =
        std::ranges::find(RewardSlotDataList, true, &LevelRewardSlotData::IsRewardGettable);
    if (claimable != RewardSlotDataList.end()) return size_t(claimable - RewardSlotDataList.begin());
    const size_t reachedCount = ReachedCount();
    return reachedCount > 0 ? reachedCount - 1 : 0;
}

float RewardTrack::PassedFraction() const {
    const size_t reachedCount = ReachedCount(), slotCount = RewardSlotDataList.size();
    if (reachedCount == slotCount) return 1;  // also passes the half slot after the last level
    // Each level is in the middle of its slot. So the first level is half a slot from the start of the track,
    // and each later level is a whole slot from the previous one.
    constexpr float halfSlot = 0.5f;
    const float progress = ProgressToNextLevel.Fraction();
    if (reachedCount == 0) return halfSlot * progress / float(slotCount);
    const float slotsUpToReachedLevel = float(reachedCount) - halfSlot;
    return (slotsUpToReachedLevel + progress) / float(slotCount);
}

}  // namespace Orvanta
