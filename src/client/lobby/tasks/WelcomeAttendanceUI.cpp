/*
 * Lists the attendance rewards and opens their page when the player has one that wasn't announced
 * yet. CheckAttendance compares the claimable tasks with the ids in announcedTaskIds, which don't
 * belong to a page object and are emptied at sign-out. The countdown runs to the next day and is
 * shown only while there are rewards still to come.
 */
#include "lobby/tasks/WelcomeAttendanceUI.h"

#include <ranges>
#include <set>

#include "account/AuthManager.h"
#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "data/localization/TimeUtils.h"
#include "lobby/tasks/TasksUI.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(WelcomeAttendanceUI)

namespace {

// If a player who enters the lobby has a new reward, the attendance page opens by itself. These are the ids
// of the tasks whose rewards it has already announced in this way.
PerGameInstance<std::set<std::string>> announcedTaskIds;
// Without this, the next account would inherit the ids, and its rewards with the same task ids
// wouldn't open the page.
const PermanentListener<SignOutEvent> clearTaskIds([](const SignOutEvent&) { announcedTaskIds->clear(); });

// Returns whether there are days whose rewards the player can't claim yet.
bool HasFutureDays() {
    const UserData& player = UserDataManager::Instance().UserData;
    const auto isInFuture = [&player](const WelcomeAttendanceData& day) {
        return !player.HasClaimed(day.TaskId) && !player.HasClaimable(day.TaskId);
    };
    return std::ranges::any_of(std::views::values(*DataManager::WelcomeAttendanceData), isInFuture);
}

std::set<std::string> ClaimableTaskIds() {
    std::set<std::string> taskIds;
    for (const WelcomeAttendanceData& day : std::views::values(*DataManager::WelcomeAttendanceData))
        if (UserDataManager::Instance().UserData.HasClaimable(day.TaskId)) taskIds.insert(day.TaskId);
    return taskIds;
}

}  // namespace

bool WelcomeAttendanceUI::HasClaimableReward() {
    return !ClaimableTaskIds().empty();
}

void WelcomeAttendanceUI::CheckAttendance() {
    // Leaves before any ids are recorded, so the rewards of a first launch can still be announced
    // later.
    if (UserDataManager::Instance().UserData.IsFirstLaunch()) return;
    TasksUI* tasks = UIManager::Instance().GetUI<TasksUI>();
    if (tasks && tasks->Self().Active()) return tasks->ChangePage(TaskPageType::Attendance);
    const size_t previousCount = announcedTaskIds->size();
    // `merge` adds only ids that aren't in the set yet, so the size grows exactly when there is a
    // new reward. With "a" announced and "a" and "b" claimable, it goes from 1 to 2 and the page
    // opens. The next check stays at 2 and opens nothing.
    announcedTaskIds->merge(ClaimableTaskIds());
    const bool hasNewReward = announcedTaskIds->size() > previousCount;
    if (hasNewReward) TasksUI::Open(TaskPageType::Attendance);
}

void WelcomeAttendanceUI::UpdateData() {
    std::vector<AttendanceRewardSlotData> days;
    for (const WelcomeAttendanceData& day : std::views::values(*DataManager::WelcomeAttendanceData))
        days.emplace_back(day, UserDataManager::Instance().UserData);
    _scroll->SetData(std::move(days));
    Self().SetSetting("waiting", HasClaimableReward());
}

double WelcomeAttendanceUI::SecondsLeft() const {
    return UserDataManager::Instance().UserData.TimeUntilNextDay();
}

void WelcomeAttendanceUI::ShowRemainingTime(double secondsLeft) const {
    if (secondsLeft <= 0 || !HasFutureDays()) return _txtRemaingTime.Set("");
    _txtRemaingTime.Set(Format(LocalizationManager::Get(LocalizationKey::ATTENDANCE_UI_EXPIRATION),
        TimeUtils::CountdownText(secondsLeft)));
}

}  // namespace Orvanta
