#include "lobby/tasks/TaskPageUI.h"

#include "lobby/RefillCountdown.h"

namespace Orvanta {

void TaskPageUI::OnEnabled() {
    StartListening();
    UpdateData();
    _countdown.Stop();
    _countdown =
        CountDownToRefill([this] { return TimeLeft(); }, [this](double left) { ShowRemainingTime(left); });
}

void TaskPageUI::OnDisabled() {
    StopListening();
    _countdown.Stop();
}

}  // namespace Orvanta
