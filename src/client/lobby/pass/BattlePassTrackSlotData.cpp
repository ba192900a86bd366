#include "lobby/pass/BattlePassTrackSlotData.h"

#include <algorithm>

#include "core/Text.h"
#include "data/rewards/RewardData.h"
#include "foundations/DebugPrint.h"

namespace Orvanta {

// Returns whether the player's pass includes the rewards of a tier. All players get those of the tier Normal.
static bool IncludesTier(BattlePassType playerTier, BattlePassType rewardTier) {
    if (rewardTier == BattlePassType::Normal) return true;
    // None, the type of players without a pass, is the highest value of the enum, so it needs its own check.
    return playerTier != BattlePassType::None && playerTier >= rewardTier;
}

BattlePassRewardData::BattlePassRewardData(
    const BattlePassData& row, const UserData& player, bool isRepeatable)
    : TaskId(row.TaskId),
      RewardIds(row.RewardIds),
      Tier(row.BattlePassType),
      MissingPoints(std::max(row.RequireTotalPoints - player.BattlePass.PassPoints, 0)),
      IsTierLocked(!IncludesTier(player.BattlePass.Type, row.BattlePassType)) {
    const bool isTaskClaimable = player.HasClaimable(TaskId);
    IsLocked = player.BattlePass.Level < row.Level || (isRepeatable && !isTaskClaimable);
    IsClaimed = player.HasClaimed(TaskId) && !isRepeatable;
    IsClaimable = isTaskClaimable && !IsLocked && !IsTierLocked;
    const RewardData* reward = RewardIds.empty() ? nullptr : DataManager::RewardData.Find(RewardIds.front());
    if (!reward) return;
    ContentId = reward->ContentId;
    Amount = reward->Amount;
}

std::string BattlePassTrackSlotData::StepString() const {
    return IsRepeatableStep ? Format("{0}+", Step - 1) : Format("{0}", Step);
}

bool BattlePassTrackSlotData::HasClaimable() const {
    return std::ranges::any_of(Rewards, &BattlePassRewardData::IsClaimable);
}

// Returns the step to which the table's row belongs. If the list doesn't have the step yet, adds it.
static BattlePassTrackSlotData& FindOrAddStep(
    std::vector<BattlePassTrackSlotData>& steps, const BattlePassData& row) {
    const auto isStepOfRow = [&row](const BattlePassTrackSlotData& step) {
        return step.Step == row.Level && step.TargetPoints == row.RequireTotalPoints;
    };
    const auto step = std::ranges::find_if(steps, isStepOfRow);
    if (step != steps.end()) return *step;
    return steps.emplace_back(
        BattlePassTrackSlotData{.Step = row.Level, .TargetPoints = row.RequireTotalPoints});
}

// Adds the row's reward to its step. A second reward for the same tier is ignored.
static void AddReward(BattlePassTrackSlotData& step, const BattlePassData& row, const UserData& player) {
    const bool hasRewardForTier =
        std::ranges::count(step.Rewards, row.BattlePassType, &BattlePassRewardData::Tier) > 0;
    if (hasRewardForTier)
        DebugPrint::LogWarning("BattlePassTrackSlotData", "Duplicate BattlePassTier {0} on Step {1}",
            row.BattlePassType, step.StepString());
    else
        step.Rewards.emplace_back(row, player, step.IsRepeatableStep);
}

std::vector<BattlePassTrackSlotData> BattlePassTrackProvider::StepData(const UserData& player) {
    // A step has a row for each tier of the pass.
    auto rows = DataManager::GetBattlePassDataWithSeasonId(player.BattlePass.SeasonId);
    int lastStepPoints = 0;
    for (const BattlePassData& row : rows) lastStepPoints = std::max(lastStepPoints, row.RequireTotalPoints);

    std::vector<BattlePassTrackSlotData> steps;
    for (const BattlePassData& row : rows) {
        BattlePassTrackSlotData& step = FindOrAddStep(steps, row);
        const bool isLastStep = row.RequireTotalPoints == lastStepPoints;
        step.IsRepeatableStep = isLastStep;  // players can earn its rewards again and again
        step.IsReached = row.Level <= player.BattlePass.Level;
        AddReward(step, row, player);
    }
    const auto nextStep = std::ranges::find_if_not(steps, &BattlePassTrackSlotData::IsReached);
    const bool hasNextStep = nextStep != steps.end();
    if (hasNextStep && !nextStep->IsRepeatableStep) nextStep->CanBeSkipped = true;
    return steps;
}

bool BattlePassTrackProvider::HasClaimable(const UserData& player) {
    return std::ranges::any_of(StepData(player), &BattlePassTrackSlotData::HasClaimable);
}

}  // namespace Orvanta
