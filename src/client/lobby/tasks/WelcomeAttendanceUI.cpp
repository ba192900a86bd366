#include "lobby/tasks/WelcomeAttendanceUI.h"

#include <ranges>
#include <set>

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "foundations/TimeUtils.h"
#include "lobby/RefillCountdown.h"
#include "lobby/tasks/TasksUI.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(WelcomeAttendanceUI)

namespace {

const PerPeer<std::set<std::string>> notifiedTaskIds;
const StandingListener<SignOutNotice> forgetNotified([](const SignOutNotice&) { notifiedTaskIds->clear(); });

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
    const size_t known = notifiedTaskIds->size();
    notifiedTaskIds->merge(ClaimableDays());
    if (notifiedTaskIds->size() > known) UIManager::Instance().OpenUI<TasksUI>();
}

void WelcomeAttendanceUI::OnEnabled() {
    StartListening();
    UpdateData();
    _countdown = CountDownToRefill([] { return UserDataManager::Instance().UserData.TimeUntilNextDay(); },
        [this](double left) { ShowRemainingTime(left); });
}

void WelcomeAttendanceUI::OnDisabled() {
    StopListening();
    _countdown.Stop();
}

void WelcomeAttendanceUI::UpdateData() {
    std::vector<AttendanceRewardSlotData> days;
    for (const WelcomeAttendanceData& day : std::views::values(*DataManager::WelcomeAttendanceData))
        days.emplace_back(day, UserDataManager::Instance().UserData);
    _scroll->SetData(std::move(days));
}

void WelcomeAttendanceUI::ShowRemainingTime(double left) const {
    const std::string format = LocalizationManager::Get(LocalizationKey::ATTENDANCE_UI_EXPIRATION);
    _txtRemaingTime.Set(left > 0 ? Format(format, TimeUtils::TimeToStringDHMHideZero(left)) : "");
}

}  // namespace Orvanta
