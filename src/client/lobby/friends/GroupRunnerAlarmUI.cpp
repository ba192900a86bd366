#include "lobby/friends/GroupRunnerAlarmUI.h"

#include "core/Text.h"

namespace Orvanta {

REGISTER_COMPONENT(GroupRunnerAlarmUI)

void GroupRunnerAlarmUI::OnEnabled() {
    StartListening();
    Refresh();
}

void GroupRunnerAlarmUI::Refresh() const {
    const GroupRunnerManager& others = GroupRunnerManager::Instance();
    _groupCount.Set(Format("{0}", others.GetRunnerOnlineCount()));
    _groupAlarm.Set(Format("{0}", others.GetInvitesData().size() + others.GetRequestsData().size()));
}

}  // namespace Orvanta
