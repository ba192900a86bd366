#pragma once

#include <functional>

#include "lobby/rewards/ContentSlotUI.h"
#include "lobby/rewards/RewardSlotData.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// What the player has won, one after the other. A touch anywhere leads on.
class CommonRewardPopupUI final : public IBaseUI {
public:
    // Without rewards it goes on at once.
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
