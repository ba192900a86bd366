#pragma once

#include "lobby/rewards/LootBoxRewardUI.h"

namespace Orvanta {

// Boxes as players opened them before they climbed: nothing but a chest, what comes out of it, and what came before that.
// Nothing in the lobby opens it any more.
class LootBoxRewardUI_Old final : public IBaseUI {
public:
    static void Open(std::vector<LootBoxReward> boxes);

private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void OnClickNext();
    void Play(std::string_view clip);

    void ShowChest(std::string_view clip);
    void OpenChest();
    void ShowNextReward();
    void ShowAllRewards();

    std::vector<LootBoxReward> _openedLootBoxes;
    size_t _currentLootBoxIndex = 0, _currentRewardIndex = 0;  // the next one to show
    std::string _clip;                                         // the last one: an animation of the file

    Button _btnCanvas, _btnSkip, _btnClose;
    Ref<LootBoxSlotUI> _rewardSlot, _prevRewardSlot;
    Text _txtRewardType, _txtPrevRewardType;
    Ref<LootBoxSummaryUI> _scroll;
    BIND(_btnCanvas, _btnSkip, _btnClose, _rewardSlot, _prevRewardSlot, _txtRewardType, _txtPrevRewardType,
        _scroll)
};

}  // namespace Orvanta
