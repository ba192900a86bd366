#pragma once

#include "online/GroupRunnerData.h"
#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

// Somebody who waits for a yes or no: to be a friend, or to an invitation into a party.
class GroupRunnerAnswerSlotUI final : public View {
public:
    using Record = GroupRunnerData;
    void ApplyData(const GroupRunnerData& runner);

private:
    void OnCreated() override;
    void OnClickConfirm() const;
    void OnClickCancel() const;

    GroupRunnerData _runnerData;

    Text _groupSlotName, _groupSlotCode, _groupSlotStatus;
    Button _groupSlotConfirm, _groupSlotCancel;
    BIND(_groupSlotName, _groupSlotCode, _groupSlotStatus, _groupSlotConfirm, _groupSlotCancel)
};

class GroupRunnerAnswerList final : public OVScrollListUI<GroupRunnerAnswerSlotUI> {};

}  // namespace Orvanta
