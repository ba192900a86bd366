/*
 * Ties a page's event subscription and countdown to its visibility: both start in OnEnabled, and
 * both end in OnDisabled.
 */
#include "lobby/tasks/TaskPageUI.h"

#include "lobby/CountDownThenUpdateAccount.h"

namespace Orvanta {

void TaskPageUI::OnEnabled() {
    StartListening();
    UpdateData();
    _countdown.Stop();
    _countdown = CountDownThenUpdateAccount(
        [this] { return SecondsLeft(); }, [this](double secondsLeft) { ShowRemainingTime(secondsLeft); });
}

void TaskPageUI::OnDisabled() {
    StopListening();
    _countdown.Stop();
}

}  // namespace Orvanta
