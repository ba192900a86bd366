#pragma once

#include "lobby/rewards/ContentSlotUI.h"
#include "lobby/rewards/RewardSlotData.h"
#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

// A reward in the summary of all boxes.
class LootBoxSlotUI final : public View {
public:
    using Record = RewardSlotData;
    void ApplyData(const RewardSlotData& reward);
    void FlyToLobby() const;  // lets the reward fly to its counter or button

private:
    std::optional<RewardSlotData> _reward;
    Ref<ContentSlotUI> _contentSlot;
    Text _txtName;
    BIND(_contentSlot, _txtName)
};

class LootBoxSummaryUI final : public OVScrollListUI<LootBoxSlotUI> {};

}  // namespace Orvanta
