#pragma once

#include "lobby/tasks/AdvertisementUI.h"
#include "lobby/tasks/MissionUI.h"
#include "lobby/tasks/WelcomeAttendanceUI.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// The window with the daily rewards, missions and advertisements.
class TasksUI final : public IBaseUI, Listener<UserDataSyncEvent> {
public:
    static void Open(TaskPageType page);
    // Opens the first page with something to claim. If there is none, opens the missions, or the daily
    // rewards if GameConfig turns the missions off.
    static void OpenClaimablePage();
    static bool HasClaimableReward();
    void ChangePage(TaskPageType page);

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { StopListening(); }
    void OnEvent(const UserDataSyncEvent& /*account*/) override { SetAlarm(); }
    void SetAlarm();
    TaskPageUI& Page(TaskPageType page) const;

    Button _btnClose;
    std::map<TaskPageType, Toggle> _togglePageMap;
    std::map<TaskPageType, Widget> _layerAlarm;
    Ref<WelcomeAttendanceUI> _attendance;
    Ref<MissionUI> _mission;
    Ref<AdvertisementUI> _advertisement;
    BIND(_btnClose, _togglePageMap, _layerAlarm, _attendance, _mission, _advertisement)
};

}  // namespace Orvanta
