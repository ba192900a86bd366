#include "lobby/pass/BattlePassWeeklyPointsIndicator.h"

#include <algorithm>

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/constants/GameConfigData.h"
#include "data/localization/LocalizationManager.h"
#include "data/localization/TimeUtils.h"
#include "data/rewards/ContentDetailData.h"
#include "data/rewards/RewardData.h"
#include "lobby/RefillCountdown.h"
#include "lobby/tasks/ClaimTasks.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(BattlePassWeeklyPointsIndicator)

namespace {

const UserData& WeekOwner() {
    return UserDataManager::Instance().UserData;
}

// Returns the index of the first weekly reward that the player hasn't claimed, or else of the last one.
size_t Milestone() {
    const GameConfigValues& config = *DataManager::GameConfig;
    size_t milestone = 0;
    while (milestone + 1 < config.WeeklyMissionMilestones.size() &&
           WeekOwner().HasClaimed(config.WeeklyMissionTaskIds.at(milestone)))
        ++milestone;
    return milestone;
}

}  // namespace

bool BattlePassWeeklyPointsIndicator::HasClaimable() {
    return WeekOwner().HasClaimable(DataManager::GameConfig->WeeklyMissionTaskIds.at(Milestone()));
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
        [] { return WeekOwner().WeeklyMissionExpiration.SecondsSince(Time().UtcNow()); },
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
    const size_t milestone = Milestone();
    const int limit = config.WeeklyMissionMilestones.at(milestone), points = std::max(ArrivedAmount(), 0);
    const bool isClaimed = WeekOwner().HasClaimed(config.WeeklyMissionTaskIds.at(milestone));
    Self().SetSetting("limit", limit);
    Self().SetSetting("points", points);
    Self().SetSetting("claimable", HasClaimable());
    Self().SetSetting("claimed", isClaimed);
    _btnClaimWeeklyRewards.SetInteractable(HasClaimable());
    const RewardData& reward = DataManager::RewardData[config.WeeklyMissionRewardIds.at(milestone)];
    _imgButtonBox.Set(AtlasManager::GetSprite(DataManager::ContentData[reward.ContentId].IconPath));
    if (isClaimed)
        _txtProgress.Set(LocalizationManager::Get("pass_weekly_claimed"));
    else if (points < limit)
        _txtProgress.Set(Format("{0}/{1}", points, limit));
    else
        _txtProgress.Set(LocalizationManager::Get(LocalizationKey::BATTLE_PASS_UI_CLAIM_WEEKLY_REWARDS));
}

void BattlePassWeeklyPointsIndicator::OnClickClaimWeeklyRewards() {
    const GameConfigValues& config = *DataManager::GameConfig;
    const size_t milestone = Milestone();
    ClaimTasks({{config.WeeklyMissionTaskIds.at(milestone), {config.WeeklyMissionRewardIds.at(milestone)}}},
        _imgButtonBox);
}

}  // namespace Orvanta
