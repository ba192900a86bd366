#pragma once

#include "lobby/tasks/AttendanceRewardSlotUI.h"
#include "lobby/tasks/TaskPageUI.h"

namespace Orvanta {

// The first days of a player, and the rewards for coming back.
class WelcomeAttendanceUI final : public TaskPageUI {
public:
    // Opens the tasks if there is a reward that the player doesn't know of yet. For whoever has just come into the lobby.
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
