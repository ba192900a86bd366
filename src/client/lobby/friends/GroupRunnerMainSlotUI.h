#pragma once

#include "online/GroupRunnerData.h"
#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

// A friend with their online status, or a player found by a search.
class GroupRunnerMainSlotUI final : public View {
public:
    using Record = GroupRunnerData;
    void ApplyData(const GroupRunnerData& runner);
    void Focus() const;  // focuses the first button that can be pressed

private:
    void OnCreated() override;
    void ShowButtons(bool isFriend) const;
    void OnClickRunnerRequest() const;
    void OnClickGroupInvite() const;
    void OnClickRunnerRemove() const;

    GroupRunnerData _runnerData;

    Text _groupSlotName, _groupSlotCode, _groupSlotStatus;
    Button _groupSlotRemove, _groupSlotRequest, _groupSlotInvite;
    Widget _groupSlotSend;
    BIND(_groupSlotName, _groupSlotCode, _groupSlotStatus, _groupSlotRemove, _groupSlotRequest,
        _groupSlotInvite, _groupSlotSend)
};

class GroupRunnerMainList final : public OVScrollListUI<GroupRunnerMainSlotUI> {};

}  // namespace Orvanta
