#include "lobby/tasks/TaskPageUI.h"

#include "lobby/RefillCountdown.h"

namespace Orvanta {

void TaskPageUI::OnEnabled() {
    StartListening();
    UpdateData();
    _countdown.Stop();
    _countdown = CountDownToRefill(
        [this] { return SecondsLeft(); }, [this](double secondsLeft) { ShowRemainingTime(secondsLeft); });
}

void TaskPageUI::OnDisabled() {
    StopListening();
    _countdown.Stop();
}

}  // namespace Orvanta
