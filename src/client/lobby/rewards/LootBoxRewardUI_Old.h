#pragma once

#include "lobby/rewards/LootBoxRewardUI.h"

namespace Orvanta {

// The earlier screen for loot boxes, on which the player can't roll a box to raise its tier. It shows a box,
// the reward that has just come out, and the previous reward. Only tests and tools still open this screen.
class LootBoxRewardUI_Old final : public IBaseUI {
public:
    static void Open(std::vector<LootBoxReward> boxes);

private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void OnClickNext();
    void Play(std::string_view clip);

    void ShowBox(std::string_view clip);
    void OpenBox();
    void ShowNextReward();
    void ShowAllRewards();

    std::vector<LootBoxReward> _openedLootBoxes;
    // The indices of the current box, and of the next reward to show from that box.
    size_t _currentLootBoxIndex = 0, _currentRewardIndex = 0;
    bool _isBoxOpen = false;
    std::string _clip;  // the name of the current animation in the QML file

    Button _btnCanvas, _btnSkip, _btnClose;
    Ref<LootBoxSlotUI> _rewardSlot, _prevRewardSlot;
    Text _txtRewardType, _txtPrevRewardType;
    Ref<LootBoxSummaryUI> _scroll;
    BIND(_btnCanvas, _btnSkip, _btnClose, _rewardSlot, _prevRewardSlot, _txtRewardType, _txtPrevRewardType,
        _scroll)
};

}  // namespace Orvanta
