#pragma once

#include "online/GroupRunnerData.h"
#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

// A friend whom the player can invite into the party. The player must wait some seconds before inviting the
// same friend again.
class GroupRunnerPartySlotUI final : public View {
public:
    using Record = GroupRunnerData;
    void ApplyData(const GroupRunnerData& runner);

private:
    void OnCreated() override;
    void OnClickGroupInvite();

    GroupRunnerData _runnerData;
    // How long the player had to wait before the next invitation, according to the last message. 0 if no
    // message was shown since the last invitation.
    int _announcedSecondsToNextInvite = 0;

    Text _groupSlotName, _groupSlotCode, _groupSlotStatus;
    Button _groupSlotInvite;
    BIND(_groupSlotName, _groupSlotCode, _groupSlotStatus, _groupSlotInvite)
};

class GroupRunnerPartyList final : public OVScrollListUI<GroupRunnerPartySlotUI> {};

}  // namespace Orvanta
