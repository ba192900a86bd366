#pragma once

#include "online/GroupRunnerData.h"
#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

// A friend who can be invited into the party. They have a while to answer before they are asked again.
class GroupRunnerPartySlotUI final : public View {
public:
    using Record = GroupRunnerData;
    void ApplyData(const GroupRunnerData& runner);

private:
    void OnCreated() override;
    void OnClickGroupInvite();

    GroupRunnerData _runnerData;
    int _toldTime = 0;  // how long they still have, as the player has read it

    Text _groupSlotName, _groupSlotCode, _groupSlotStatus;
    Button _groupSlotInvite;
    BIND(_groupSlotName, _groupSlotCode, _groupSlotStatus, _groupSlotInvite)
};

class GroupRunnerPartyList final : public OVScrollListUI<GroupRunnerPartySlotUI> {};

}  // namespace Orvanta
