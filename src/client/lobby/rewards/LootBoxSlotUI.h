#pragma once

#include "lobby/rewards/ContentSlotUI.h"
#include "lobby/rewards/RewardSlotData.h"
#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

// One of the things that were in the player's boxes.
class LootBoxSlotUI final : public View {
public:
    using Record = RewardSlotData;
    void ApplyData(const RewardSlotData& reward);
    void FlyHome() const;  // to where the player finds it from now on

private:
    std::optional<RewardSlotData> _reward;
    Ref<ContentSlotUI> _contentSlot;
    Text _txtName;
    BIND(_contentSlot, _txtName)
};

class LootBoxSummaryUI final : public OVScrollListUI<LootBoxSlotUI> {};

}  // namespace Orvanta
