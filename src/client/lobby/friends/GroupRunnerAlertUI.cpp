/*
 * Queues messages and lets a single routine show them in turn. A message stays in the queue while
 * it is visible, so a nonempty queue means that the routine is running.
 */
#include "lobby/friends/GroupRunnerAlertUI.h"

#include "presentation/UIManager.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(GroupRunnerAlertUI)

void GroupRunnerAlertUI::ShowMessage(std::string message) {
    GroupRunnerAlertUI* screen = UIManager::Instance().ActiveUI<GroupRunnerAlertUI>(/*active=*/true);
    if (!screen) return;
    // Must be read before push_back, after which the queue is nonempty in any case.
    const bool isDisplaying = !screen->_groupAlertMessages.empty();
    screen->_groupAlertMessages.push_back(std::move(message));
    if (!isDisplaying) screen->_display = screen->AlertMessage();
}

void GroupRunnerAlertUI::OnDisabled() {
    _display.Stop();
    // Leftover messages would keep the next ShowMessage from starting the routine.
    _groupAlertMessages.clear();
}

Routine GroupRunnerAlertUI::AlertMessage() {
    constexpr double secondsPerMessage = 1;
    while (!_groupAlertMessages.empty()) {
        _groupAlert.Set(_groupAlertMessages.front());
        co_await Delay(secondsPerMessage);
        _groupAlertMessages.pop_front();
    }
    Object().SetActive(false);
}

}  // namespace Orvanta
