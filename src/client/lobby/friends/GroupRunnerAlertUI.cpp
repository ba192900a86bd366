#include "lobby/friends/GroupRunnerAlertUI.h"

#include "presentation/UIManager.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(GroupRunnerAlertUI)

void GroupRunnerAlertUI::ShowMessage(std::string message) {
    GroupRunnerAlertUI* strip = UIManager::Instance().ActiveUI<GroupRunnerAlertUI>(/*active=*/true);
    if (!strip) return;
    strip->_groupAlertMessages.push_back(std::move(message));
    if (strip->_groupAlertMessages.size() == 1) strip->_display = strip->AlertMessage();
}

void GroupRunnerAlertUI::OnDisabled() {
    _display.Stop();
    _groupAlertMessages.clear();
}

Routine GroupRunnerAlertUI::AlertMessage() {
    for (; !_groupAlertMessages.empty(); _groupAlertMessages.pop_front()) {
        _groupAlert.Set(_groupAlertMessages.front());
        co_await Delay(1);
    }
    Object().SetActive(false);
}

}  // namespace Orvanta
