/*
 * Shows a day of the attendance rewards and claims it on a click. The record's constructor
 * combines the day's data row with the player's progress and picks one reward to show, ApplyData
 * puts the record on the card, and the click sends the stored record to ClaimTasks.
 */
#include "lobby/tasks/AttendanceRewardSlotUI.h"

#include <ranges>

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "data/rewards/ContentDetailData.h"
#include "hosted/Analytics.h"
#include "lobby/tasks/ClaimTasks.h"

namespace Orvanta {

REGISTER_COMPONENT(AttendanceRewardSlotUI)
REGISTER_COMPONENT(AttendanceListUI)

// Returns the reward that is shown for a day: the last one if the day has several. Null if there is none.
static const RewardData* FindShownReward(const std::vector<std::string>& rewardIds) {
    // For the ids {gold, gems, attendance point} the search skips the point and returns gems. Ids
    // whose reward or content has no row are skipped too.
    for (const std::string& rewardId : std::views::reverse(rewardIds)) {
        const RewardData* reward = DataManager::RewardData.Find(rewardId);
        const ContentDetailData* content =
            reward ? DataManager::ContentData.Find(reward->ContentId) : nullptr;
        // Attendance points aren't shown, because they only count the days.
        if (content && content->ContentType != ContentType::WelcomeAttendancePoint) return reward;
    }
    return nullptr;
}

// Point counts from 0, so a Point of 0 becomes day 1 and 6 becomes day 7. Without a reward to
// show, ContentId and Amount keep their defaults of 0.
AttendanceRewardSlotData::AttendanceRewardSlotData(const WelcomeAttendanceData& day, const UserData& player)
    : TaskId(day.TaskId),
      RewardIds(day.RewardIds),
      TargetDay(day.Point + 1),  // Point is the number of days before this one
      IsClaimed(player.HasClaimed(day.TaskId)),
      IsClaimable(player.HasClaimable(day.TaskId)) {
    if (const RewardData* reward = FindShownReward(RewardIds)) {
        ContentId = reward->ContentId;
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
    // The content can lack a row, and the name is then left empty.
    const ContentDetailData* content = DataManager::ContentData.Find(data.ContentId);
    _txtRewardName.Set(content ? content->ContentName() : "");
}

// Both parameters are copies, because the coroutine continues after the click handler has
// returned.
static Task<> Claim(AttendanceRewardSlotData day, Widget slot) {
    // The claim sends every reward id of the day, including attendance points that the card
    // doesn't show.
    const Task<bool> claim = ClaimTasks({{day.TaskId, day.RewardIds}}, slot);
    const bool isClaimed = co_await claim;
    // A failed claim isn't logged, so the event counts successful claims only.
    if (isClaimed) Analytics::LogEvent("ov_claim_attendance_" + day.TaskId);
}

void AttendanceRewardSlotUI::OnClickGetReward() {
    // The record is empty until ApplyData has run, and it must not be dereferenced before that.
    Claim(*_slotData, Self());
}

}  // namespace Orvanta
