#pragma once

#include "events/EventBus.h"
#include "online/GroupRunnerManager.h"
#include "screens/Screen.h"

namespace Orvanta {

// Shows two numbers on the lobby's friends button: how many friends are online, and how many invitations and
// friend requests the player hasn't answered.
class GroupRunnerAlarmUI final : public View, Listener<GroupRunnerEvent> {
    void OnEnabled() override;
    void OnDisabled() override { StopListening(); }
    void OnEvent(const GroupRunnerEvent& /*list*/) override { Refresh(); }
    void Refresh() const;

    Text _groupCount, _groupAlarm;
    BIND(_groupCount, _groupAlarm)
};

}  // namespace Orvanta
