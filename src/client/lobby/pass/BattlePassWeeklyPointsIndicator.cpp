#include "lobby/pass/BattlePassWeeklyPointsIndicator.h"

#include <algorithm>

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/constants/GameConfigData.h"
#include "data/localization/LocalizationManager.h"
#include "data/rewards/ContentDetailData.h"
#include "data/rewards/RewardData.h"
#include "foundations/TimeUtils.h"
#include "lobby/RefillCountdown.h"
#include "lobby/pass/ClaimPassRewards.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(BattlePassWeeklyPointsIndicator)

namespace {

std::string WeeklyTask() {
    const auto& tasks = DataManager::GameConfig->WeeklyMissionTaskIds;
    return tasks.empty() ? "" : tasks.front();
}

}  // namespace

bool BattlePassWeeklyPointsIndicator::HasClaimable() {
    return UserDataManager::Instance().UserData.HasClaimable(WeeklyTask());
}

void BattlePassWeeklyPointsIndicator::OnCreated() {
    _currency = Currency::WeeklyMissionPoint;
    Image(_acquireEffectUI->Object()).Set(AtlasManager::GetSprite("icon/weekly_point"));
    _btnClaimWeeklyRewards.Clicked().Add(*this, &BattlePassWeeklyPointsIndicator::OnClickClaimWeeklyRewards);
}

void BattlePassWeeklyPointsIndicator::OnEnabled() {
    CurrencyCounter::OnEnabled();
    Refresh();
    _countdown = CountDownToRefill(
        [] {
            return UserDataManager::Instance().UserData.WeeklyMissionExpiration.SecondsSince(Time().UtcNow());
        },
        [this](double left) {
            _txtRemainingTime.Set(
                Format(LocalizationManager::Get(LocalizationKey::BATTLE_PASS_UI_WEEKLY_POINTS_REMAINING_TIME),
                    TimeUtils::TimeToStringDHMHideZero(left)));
        });
}

void BattlePassWeeklyPointsIndicator::OnDisabled() {
    CurrencyCounter::OnDisabled();
    _countdown.Stop();
}

void BattlePassWeeklyPointsIndicator::Refresh() {
    const GameConfigValues& config = *DataManager::GameConfig;
    const int limit = config.WeeklyMissionMilestones.empty() ? 0 : config.WeeklyMissionMilestones.front();
    const int points = std::max(Arrived(), 0);
    const bool isClaimed = UserDataManager::Instance().UserData.HasClaimed(WeeklyTask());
    Self().SetSetting("limit", limit);
    Self().SetSetting("points", points);
    Self().SetSetting("claimable", HasClaimable());
    Self().SetSetting("claimed", isClaimed);
    if (isClaimed)
        _txtProgress.Set(LocalizationManager::Get("pass_weekly_claimed"));
    else if (points < limit)
        _txtProgress.Set(Format("{0}/{1}", points, limit));
    else
        _txtProgress.Set(LocalizationManager::Get(LocalizationKey::BATTLE_PASS_UI_CLAIM_WEEKLY_REWARDS));
    _btnClaimWeeklyRewards.SetInteractable(HasClaimable());
    if (config.WeeklyMissionRewardIds.empty()) return;
    const RewardData& reward = DataManager::RewardData[config.WeeklyMissionRewardIds.front()];
    _imgButtonBox.Set(AtlasManager::GetSprite(DataManager::ContentData[reward.ContentId].IconPath));
}

void BattlePassWeeklyPointsIndicator::OnClickClaimWeeklyRewards() {
    ClaimPassRewards(
        {{WeeklyTask(), {DataManager::GameConfig->WeeklyMissionRewardIds.front()}}}, _imgButtonBox);
}

}  // namespace Orvanta
