/*
 * Switches between the pages of the tasks window and finds those with something to claim.
 * ChangePage only turns on a toggle, whose handler then shows the page. The tabs of closed pages
 * are hidden when the window is enabled, while the alarms are also renewed after account updates.
 */
#include "lobby/tasks/TasksUI.h"

#include "data/constants/GameConfigData.h"
#include "hosted/Ads.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(TasksUI)

namespace {

// OpenClaimablePage searches in this order, so attendance wins over missions, and missions win
// over ads.
constexpr TaskPageType allTaskPages[] = {TaskPageType::Attendance, TaskPageType::Mission, TaskPageType::Ads};

// GameConfig can close parts of the lobby, such as these pages.
bool IsAvailable(TaskPageType page) {
    switch (page) {
        case TaskPageType::Attendance:
            return DataManager::IsOpen(OutGameContents::Attendance);
        case TaskPageType::Mission:
            return DataManager::IsOpen(OutGameContents::Mission);
        default:  // TaskPageType::Ads
            // GameConfig is asked first, and the ads service only if GameConfig leaves the
            // advertisements open.
            return DataManager::IsOpen(OutGameContents::Advertisement) && Ads->IsAvailable();
    }
}

bool HasClaimable(TaskPageType page) {
    switch (page) {
        case TaskPageType::Attendance:
            return WelcomeAttendanceUI::HasClaimableReward();
        case TaskPageType::Mission:
            return MissionUI::HasClaimableReward();
        default:  // TaskPageType::Ads
            return AdvertisementUI::HasClaimableAd();
    }
}

}  // namespace

bool TasksUI::HasClaimableReward() {
    // A closed page doesn't count even if it has a reward, since its tab is hidden.
    return std::ranges::any_of(
        allTaskPages, [](TaskPageType page) { return IsAvailable(page) && HasClaimable(page); });
}

void TasksUI::Open(TaskPageType page) {
    if (TasksUI* tasks = UIManager::Instance().OpenUI<TasksUI>()) tasks->ChangePage(page);
}

void TasksUI::OpenClaimablePage() {
    for (const TaskPageType page : allTaskPages)
        if (IsAvailable(page) && HasClaimable(page)) return Open(page);
    Open(IsAvailable(TaskPageType::Mission) ? TaskPageType::Mission : TaskPageType::Attendance);
}

void TasksUI::OnCreated() {
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseUI<TasksUI>(); });
    // The handler serves both directions: a toggle that goes off hides its page, and one that goes
    // on shows it.
    for (const auto& [page, toggle] : _togglePageMap)
        toggle.Changed().Add([this, page = page](bool isOn) { Page(page).Self().SetActive(isOn); });
    // Comes after the loop, since without the handlers the toggle wouldn't show its page.
    ChangePage(TaskPageType::Attendance);
}

void TasksUI::OnEnabled() {
    StartListening();
    for (const auto& [page, toggle] : _togglePageMap) toggle.SetActive(IsAvailable(page));
    SetAlarm();
}

void TasksUI::ChangePage(TaskPageType page) {
    _togglePageMap.at(page).SetOn(true);
}

// Marks the tabs of pages with something to claim.
void TasksUI::SetAlarm() {
    for (const auto& [page, alarm] : _layerAlarm) alarm.SetActive(HasClaimable(page));
}

TaskPageUI& TasksUI::Page(TaskPageType page) const {
    switch (page) {
        case TaskPageType::Attendance:
            return *_attendance;
        case TaskPageType::Mission:
            return *_mission;
        default:  // TaskPageType::Ads
            return *_advertisement;
    }
}

}  // namespace Orvanta
