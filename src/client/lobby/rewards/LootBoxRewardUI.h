#pragma once

#include <functional>

#include "data/rewards/LootBoxTierData.h"
#include "lobby/rewards/RewardSlotData.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

struct LootBoxReward {
    LootBoxTier Tier = LootBoxTier::Common;
    std::vector<RewardSlotData> SlotDataList;  // what is in it
};

// Boxes that the player opens, one after the other.
class LootBoxRewardUI final : public IBaseUI {
public:
    // Without boxes it goes on at once.
    static void Open(std::vector<LootBoxReward> boxes, std::function<void()> onClose);

private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void OnClose() override;

    void ShowBox();
    void OnClickBox();
    void OnOpened();

    std::vector<LootBoxReward> _boxes;  // the first is shown
    std::function<void()> _onClose;

    Button _btnBox;
    Image _imgBox;
    Text _txtBoxName;
    BIND(_btnBox, _imgBox, _txtBoxName)
};

}  // namespace Orvanta
