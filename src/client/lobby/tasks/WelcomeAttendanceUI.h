#pragma once

#include "account/UserData.h"
#include "events/EventBus.h"
#include "lobby/tasks/AttendanceRewardSlotUI.h"
#include "tasks/Routine.h"

namespace Orvanta {

// The first days of a player, and what he gets for coming back.
class WelcomeAttendanceUI final : public View, Listener<UserDataSyncEvent> {
public:
    // Opens the tasks if there is a reward of which he doesn't know yet. For whoever has just come into the lobby.
    static void CheckAttendance();
    static bool HasClaimableReward();

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnEvent(const UserDataSyncEvent& /*account*/) override { UpdateData(); }

    void UpdateData();
    void ShowRemainingTime(double left) const;

    Routine _countdown;

    Text _txtRemaingTime;
    Ref<AttendanceListUI> _scroll;
    BIND(_txtRemaingTime, _scroll)
};

}  // namespace Orvanta
