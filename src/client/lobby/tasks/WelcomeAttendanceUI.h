#pragma once

#include "lobby/tasks/AttendanceRewardSlotUI.h"
#include "lobby/tasks/TaskPageUI.h"

namespace Orvanta {

// The first days of a player, and what he gets for coming back.
class WelcomeAttendanceUI final : public TaskPageUI {
public:
    // Opens the tasks if there is a reward of which he doesn't know yet. For whoever has just come into the lobby.
    static void CheckAttendance();
    static bool HasClaimableReward();

private:
    void UpdateData() override;
    double TimeLeft() const override;
    void ShowRemainingTime(double left) const override;

    Text _txtRemaingTime;
    Ref<AttendanceListUI> _scroll;
    BIND(_txtRemaingTime, _scroll)
};

}  // namespace Orvanta
