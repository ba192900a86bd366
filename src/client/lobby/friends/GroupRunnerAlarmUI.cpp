/*
 * Reads both counts from GroupRunnerManager on every GroupRunnerEvent, and also when the view is
 * enabled, because it doesn't listen for changes while it is disabled.
 */
#include "lobby/friends/GroupRunnerAlarmUI.h"

#include "core/Text.h"

namespace Orvanta {

REGISTER_COMPONENT(GroupRunnerAlarmUI)

void GroupRunnerAlarmUI::OnEnabled() {
    StartListening();
    Refresh();
}

void GroupRunnerAlarmUI::Refresh() const {
    const GroupRunnerManager& friends = GroupRunnerManager::Instance();
    const size_t unansweredCount = friends.GetInvitesData().size() + friends.GetRequestsData().size();
    _groupCount.Set(Format("{0}", friends.GetRunnerOnlineCount()));
    _groupAlarm.Set(Format("{0}", unansweredCount));
}

}  // namespace Orvanta
