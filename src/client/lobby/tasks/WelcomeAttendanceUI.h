#pragma once

#include "lobby/tasks/AttendanceRewardSlotUI.h"
#include "lobby/tasks/TaskPageUI.h"

namespace Orvanta {

// The rewards for a new player's first days in the game.
class WelcomeAttendanceUI final : public TaskPageUI {
public:
    // Called when the player enters the lobby. Opens this page if the player has a new reward to claim.
    static void CheckAttendance();
    static bool HasClaimableReward();

private:
    void UpdateData() override;
    double SecondsLeft() const override;
    void ShowRemainingTime(double secondsLeft) const override;

    Text _txtRemaingTime;
    Ref<AttendanceListUI> _scroll;
    BIND(_txtRemaingTime, _scroll)
};

}  // namespace Orvanta
