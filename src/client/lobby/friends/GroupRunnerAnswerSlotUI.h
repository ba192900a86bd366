#pragma once

#include "online/GroupRunnerData.h"
#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

// Another player's friend request or invitation into a party, which the player can accept or decline.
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
