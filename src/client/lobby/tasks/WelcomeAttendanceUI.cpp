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

const PerGame<std::set<std::string>> notifiedTaskIds;
const StandingListener<SignOutEvent> clearNotified([](const SignOutEvent&) { notifiedTaskIds->clear(); });

bool HasFutureDays() {
    const UserData& player = UserDataManager::Instance().UserData;
    return std::ranges::any_of(*DataManager::WelcomeAttendanceData, [&player](const auto& day) {
        return !player.HasClaimed(day.second.TaskId) && !player.HasClaimable(day.second.TaskId);
    });
}

std::set<std::string> ClaimableDays() {
    std::set<std::string> days;
    for (const WelcomeAttendanceData& day : std::views::values(*DataManager::WelcomeAttendanceData))
        if (UserDataManager::Instance().UserData.HasClaimable(day.TaskId)) days.insert(day.TaskId);
    return days;
}

}  // namespace

bool WelcomeAttendanceUI::HasClaimableReward() {
    return !ClaimableDays().empty();
}

void WelcomeAttendanceUI::CheckAttendance() {
    if (UserDataManager::Instance().UserData.IsFirstLaunch()) return;
    TasksUI* tasks = UIManager::Instance().GetUI<TasksUI>();
    if (tasks && tasks->Self().Active()) return tasks->ChangePage(TaskPageType::Attendance);
    const size_t previousCount = notifiedTaskIds->size();
    notifiedTaskIds->merge(ClaimableDays());
    if (notifiedTaskIds->size() > previousCount) TasksUI::Open(TaskPageType::Attendance);
}

void WelcomeAttendanceUI::UpdateData() {
    std::vector<AttendanceRewardSlotData> days;
    for (const WelcomeAttendanceData& day : std::views::values(*DataManager::WelcomeAttendanceData))
        days.emplace_back(day, UserDataManager::Instance().UserData);
    _scroll->SetData(std::move(days));
    Self().SetSetting("waiting", HasClaimableReward());
}

double WelcomeAttendanceUI::TimeLeft() const {
    return UserDataManager::Instance().UserData.TimeUntilNextDay();
}

void WelcomeAttendanceUI::ShowRemainingTime(double left) const {
    const std::string format = LocalizationManager::Get(LocalizationKey::ATTENDANCE_UI_EXPIRATION);
    _txtRemaingTime.Set(
        left > 0 && HasFutureDays() ? Format(format, TimeUtils::TimeToStringDHMHideZero(left)) : "");
}

}  // namespace Orvanta
