#pragma once

#include "lobby/tasks/AdvertisementUI.h"
#include "lobby/tasks/MissionUI.h"
#include "lobby/tasks/WelcomeAttendanceUI.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// What there is to do each day, and what it brings.
class TasksUI final : public IBaseUI, Listener<UserDataSyncEvent> {
public:
    static void Open(TaskPageType page);
    static void OpenWhatWaits();  // the page with something to take, or else the missions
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
