#include "lobby/tasks/AttendanceRewardSlotUI.h"

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "data/rewards/ContentDetailData.h"
#include "hosted/Analytics.h"
#include "lobby/tasks/ClaimTasks.h"

namespace Orvanta {

REGISTER_COMPONENT(AttendanceRewardSlotUI)
REGISTER_COMPONENT(AttendanceListUI)

AttendanceRewardSlotData::AttendanceRewardSlotData(const WelcomeAttendanceData& day, const UserData& player)
    : TaskId(day.TaskId),
      RewardIds(day.RewardIds),
      TargetDay(day.Point + 1),  // the first day has 0 points
      IsClaimed(player.HasClaimed(day.TaskId)),
      IsClaimable(player.HasClaimable(day.TaskId)) {
    // Only one reward is shown. If there are several, this is the last one.
    for (const std::string& rewardId : RewardIds) {
        const RewardData* reward = DataManager::RewardData.Find(rewardId);
        if (!reward) continue;
        const ContentDetailData* content = DataManager::ContentData.Find(reward->ContentId);
        // Points only count the days, so they aren't shown as a reward.
        if (!content || content->ContentType == ContentType::WelcomeAttendancePoint) continue;
        ContentId = content->ID;
        Amount = reward->Amount;
    }
}

void AttendanceRewardSlotUI::OnCreated() {
    _btnGetReward.Clicked().Add(*this, &AttendanceRewardSlotUI::OnClickGetReward);
}

void AttendanceRewardSlotUI::ApplyData(const AttendanceRewardSlotData& data) {
    _slotData = data;
    _btnGetReward.SetInteractable(data.IsClaimable);
    Self().SetSetting("claimable", data.IsClaimable);
    Self().SetSetting("claimed", data.IsClaimed);
    _txtDay.Set(Format(LocalizationManager::Get("attendance_day"), data.TargetDay));
    _reward->ShowContent(data.ContentId, data.Amount);
    const ContentDetailData* content = DataManager::ContentData.Find(data.ContentId);
    _txtRewardName.Set(content ? content->ContentName() : "");
}

static Task<> Claim(AttendanceRewardSlotData day, Widget slot) {
    const Task<bool> claim = ClaimTasks({{day.TaskId, day.RewardIds}}, slot);
    const bool isClaimed = co_await claim;
    if (isClaimed) Analytics::LogEvent("ov_claim_attendance_" + day.TaskId);
}

void AttendanceRewardSlotUI::OnClickGetReward() {
    Claim(*_slotData, Self());
}

}  // namespace Orvanta
