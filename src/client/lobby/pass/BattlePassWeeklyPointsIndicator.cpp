/*
 * Shows the player's progress towards the current weekly reward and lets the player claim it.
 * CurrentMilestone picks that reward from the config and the account, and the display, the claim
 * and HasClaimable all go through it, so they agree on the reward. Nothing is cached: each call
 * works it out again. The points shown come from AmountToShow and may lag behind the account.
 */
#include "lobby/pass/BattlePassWeeklyPointsIndicator.h"

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/constants/GameConfigData.h"
#include "data/localization/LocalizationManager.h"
#include "data/localization/TimeUtils.h"
#include "data/rewards/ContentDetailData.h"
#include "data/rewards/RewardData.h"
#include "lobby/CountDownThenUpdateAccount.h"
#include "lobby/tasks/ClaimTasks.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(BattlePassWeeklyPointsIndicator)

namespace {

// A weekly reward, and the points that the player needs for it.
struct WeeklyMilestone {
    // Compared with the points on display, only to choose the progress text; whether the reward
    // can be claimed comes from the account.
    int RequiredPoints;
    std::string TaskId, RewardId;
};

// Returns the first weekly reward that the player hasn't claimed. Returns the last one if all are claimed.
WeeklyMilestone CurrentMilestone() {
    const GameConfigValues& config = *DataManager::GameConfig;
    const UserData& player = UserDataManager::Instance().UserData;
    // The milestones, task ids and reward ids are parallel lists: the same index must mean the
    // same reward in all three. At least one milestone is needed, because index 0 is read even if
    // the count is 0.
    const size_t count = config.WeeklyMissionMilestones.size();
    // Stopping at count - 1 keeps the last reward on display. With three milestones, the index is
    // 1 when only the first is claimed, and 2 when all are.
    size_t index = 0;
    while (index + 1 < count && player.HasClaimed(config.WeeklyMissionTaskIds.at(index))) ++index;
    return {.RequiredPoints = config.WeeklyMissionMilestones.at(index),
        .TaskId = config.WeeklyMissionTaskIds.at(index),
        .RewardId = config.WeeklyMissionRewardIds.at(index)};
}

std::string ProgressText(const WeeklyMilestone& milestone, int points, bool isClaimed) {
    // This check comes first, because a claimed reward usually has enough points too and would
    // otherwise ask to be claimed again. For an unclaimed reward that needs 100 points, 60 points
    // give "60/100", and 100 points give the text about claiming.
    if (isClaimed) return LocalizationManager::Get("pass_weekly_claimed");
    if (points < milestone.RequiredPoints) return Format("{0}/{1}", points, milestone.RequiredPoints);
    return LocalizationManager::Get(LocalizationKey::BATTLE_PASS_UI_CLAIM_WEEKLY_REWARDS);
}

}  // namespace

bool BattlePassWeeklyPointsIndicator::HasClaimable() {
    // Looks only at the first unclaimed reward, the one that the button would claim.
    return UserDataManager::Instance().UserData.HasClaimable(CurrentMilestone().TaskId);
}

void BattlePassWeeklyPointsIndicator::OnCreated() {
    _currency = Currency::WeeklyMissionPoint;
    Image(_acquireEffectUI->Object()).Set(AtlasManager::GetSprite("icon/weekly_point"));
    _btnClaimWeeklyRewards.Clicked().Add(*this, &BattlePassWeeklyPointsIndicator::OnClickClaimWeeklyRewards);
}

void BattlePassWeeklyPointsIndicator::OnEnabled() {
    CurrencyCounter::OnEnabled();
    Refresh();
    // A function instead of a fixed number, so that each call reads the expiration from the
    // account as it is then.
    const auto secondsToNextWeek = [] {
        const DateTime weekEnd = UserDataManager::Instance().UserData.WeeklyMissionExpiration;
        return Time().SecondsUntil(weekEnd);
    };
    _countdown = CountDownThenUpdateAccount(secondsToNextWeek, [this](double secondsLeft) {
        _txtRemainingTime.Set(
            Format(LocalizationManager::Get(LocalizationKey::BATTLE_PASS_UI_WEEKLY_POINTS_REMAINING_TIME),
                TimeUtils::CountdownText(secondsLeft)));
    });
}

void BattlePassWeeklyPointsIndicator::OnDisabled() {
    CurrencyCounter::OnDisabled();
    // The countdown's callback writes to this widget's text, so it ends with the widget's display.
    _countdown.Stop();
}

void BattlePassWeeklyPointsIndicator::Refresh() {
    const WeeklyMilestone milestone = CurrentMilestone();
    const int points = AmountToShow();  // includes new points only when their icons have flown here
    const UserData& player = UserDataManager::Instance().UserData;
    // Read from the account, not from the points shown, so the button can already be active while
    // the text still shows the old progress.
    const bool isClaimable = player.HasClaimable(milestone.TaskId);
    const bool isClaimed = player.HasClaimed(milestone.TaskId);
    Self().SetSetting("requiredPoints", milestone.RequiredPoints);
    Self().SetSetting("points", points);
    Self().SetSetting("claimable", isClaimable);
    Self().SetSetting("claimed", isClaimed);
    _btnClaimWeeklyRewards.SetInteractable(isClaimable);
    // The reward and its content must exist in the tables, as there is no fallback here like the
    // one in ShowReward.
    const RewardData& reward = DataManager::RewardData[milestone.RewardId];
    _imgButtonBox.Set(AtlasManager::GetSprite(DataManager::ContentData[reward.ContentId].IconPath));
    _txtProgress.Set(ProgressText(milestone, points, isClaimed));
}

void BattlePassWeeklyPointsIndicator::OnClickClaimWeeklyRewards() {
    // Worked out again at the press, so the claim matches the account at that moment and not the
    // last refresh.
    const WeeklyMilestone milestone = CurrentMilestone();
    // The result of the claim isn't used here, unlike in ClaimOrClose.
    ClaimTasks({{milestone.TaskId, {milestone.RewardId}}}, _imgButtonBox);
}

}  // namespace Orvanta
