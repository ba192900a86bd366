#include "lobby/pass/BattlePassTrackSlotData.h"

#include <algorithm>

#include "core/Text.h"
#include "data/rewards/RewardData.h"
#include "foundations/DebugPrint.h"

namespace Orvanta {

BattlePassRewardData::BattlePassRewardData(
    const BattlePassData& row, const UserData& player, bool isRepeatable)
    : TaskId(row.TaskId),
      RewardIds(row.RewardIds),
      Tier(row.BattlePassType),
      MissingPoints(std::max(row.RequireTotalPoints - player.BattlePass.PassPoints, 0)),
      // None, the type of players without a pass, is the highest value of the enum.
      IsTierLocked(
          row.BattlePassType != BattlePassType::Normal &&
          (player.BattlePass.Type == BattlePassType::None || player.BattlePass.Type < row.BattlePassType)) {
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

std::vector<BattlePassTrackSlotData> BattlePassTrackProvider::StepData(const UserData& player) {
    auto rows = DataManager::GetBattlePassDataWithSeasonId(player.BattlePass.SeasonId);
    int lastStepPoints = 0;
    for (const BattlePassData& row : rows) lastStepPoints = std::max(lastStepPoints, row.RequireTotalPoints);

    std::vector<BattlePassTrackSlotData> steps;
    for (const BattlePassData& row : rows) {
        const auto isStepOfRow = [&row](const BattlePassTrackSlotData& step) {
            return step.Step == row.Level && step.TargetPoints == row.RequireTotalPoints;
        };
        auto step = std::ranges::find_if(steps, isStepOfRow);
        if (step == steps.end())
            step = steps.insert(steps.end(), {.Step = row.Level,
                                                 .TargetPoints = row.RequireTotalPoints,
                                                 .IsRepeatableStep = row.RequireTotalPoints == lastStepPoints,
                                                 .IsReached = row.Level <= player.BattlePass.Level});
        if (std::ranges::count(step->Rewards, row.BattlePassType, &BattlePassRewardData::Tier))
            DebugPrint::LogWarning("BattlePassTrackSlotData", "Duplicate BattlePassTier {0} on Step {1}",
                row.BattlePassType, step->StepString());
        else
            step->Rewards.emplace_back(row, player, step->IsRepeatableStep);
    }
    const auto next = std::ranges::find(steps, false, &BattlePassTrackSlotData::IsReached);
    if (steps.end() - next > 1) next->CanBeSkipped = true;
    return steps;
}

bool BattlePassTrackProvider::HasClaimable(const UserData& player) {
    return std::ranges::any_of(StepData(player), &BattlePassTrackSlotData::HasClaimable);
}

}  // namespace Orvanta
