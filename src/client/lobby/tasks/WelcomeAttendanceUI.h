#pragma once

#include "lobby/tasks/AttendanceRewardSlotUI.h"
#include "lobby/tasks/TaskPageUI.h"

namespace Orvanta {

// The rewards for a new player's first days in the game.
class WelcomeAttendanceUI final : public TaskPageUI {
public:
    // Opens this page if there is a reward that the player hasn't been told of. Called when the player enters
    // the lobby.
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
