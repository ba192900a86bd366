#pragma once

#include <functional>

#include "lobby/rewards/ContentSlotUI.h"
#include "lobby/rewards/RewardSlotData.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Shows rewards one after the other. A click anywhere shows the next one.
class CommonRewardPopupUI final : public IBaseUI {
public:
    // Calls `onClose` when the player has seen all rewards, and at once if there are none.
    static void Open(std::vector<RewardSlotData> rewards, std::function<void()> onClose = {});

private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void OnClose() override;
    void OnClickNext();
    void ShowNextReward();

    std::vector<RewardSlotData> _rewardList;
    size_t _shownCount = 0;
    std::function<void()> _onClose;

    Button _btnCanvas;
    Ref<ContentSlotUI> _rewardSlotUI;
    Text _txtItemName, _txtItemType, _txtCount;
    BIND(_btnCanvas, _rewardSlotUI, _txtItemName, _txtItemType, _txtCount)
};

}  // namespace Orvanta
