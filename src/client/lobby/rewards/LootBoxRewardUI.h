#pragma once

#include <functional>

#include "data/rewards/LootBoxTierData.h"
#include "lobby/boxes/MatchLootBox.h"
#include "lobby/rewards/ContentSlotUI.h"
#include "lobby/rewards/LootBoxSlotUI.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

struct LootBoxReward {
    LootBoxTier Tier = LootBoxTier::Common;
    std::vector<RewardSlotData> SlotDataList;  // the contents of the box
    // How often the player can roll the box before opening it. Some rolls raise the tier that the box shows;
    // see MatchLootBox. A box without rolls shows its tier from the beginning.
    int RollCount = 0;
};

// The screen on which the player opens loot boxes, one after the other. A click anywhere leads to the next
// step. At the end, all contents are shown together and then fly to their counters and buttons in the lobby.
class LootBoxRewardUI final : public IBaseUI {
public:
    // `otherRewards` weren't in a box. They are shown at the end, together with the contents of all boxes.
    // If there is nothing to show, `onClose` is called at once.
    static void Open(std::vector<LootBoxReward> boxes, std::function<void()> onClose,
        std::vector<RewardSlotData> otherRewards = {});

private:
    // Each value is the name of an animation in the QML file. At the end of most of these animations, the QML
    // file calls `Finished`, which leads to OnSequenceFinished.
    enum class Sequence {
        BoxAppear,
        BoxIdle,
        BoxRoll,   // the box shakes
        BoxClimb,  // the roll has raised the box's tier
        BoxStay,   // the roll hasn't changed the box's tier
        BoxOpen,
        ShowReward,
        BoxDisappear,
        ShowAllRewards,
        UIClose,
    };

    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void OnClose() override;

    void Play(Sequence next);
    void OnSequenceFinished();
    void OnClickNext();
    void OnClickSkip();

    void ShowCurrentBox();
    void ShowTier();
    void RollOrOpenBox();
    void FinishRoll();
    void ShowNextReward();
    void ShowNextRewardOrBox();
    void ShowAllRewards();
    void FlyRewardsAndClose();

    const LootBoxReward& CurrentChest() const { return _openedLootBoxes[_currentLootBoxIndex]; }
    bool IsLastChest() const { return _currentLootBoxIndex + 1 == _openedLootBoxes.size(); }
    // Returns true if the current box has no more contents to show.
    bool IsLastContent() const { return _currentRewardIndex == CurrentChest().SlotDataList.size(); }

    Sequence _currentSequence{};
    std::vector<LootBoxReward> _openedLootBoxes;
    std::vector<RewardSlotData> _otherRewards;
    // The indices of the current box, and of the next reward to show from that box.
    size_t _currentLootBoxIndex = 0, _currentRewardIndex = 0;
    MatchLootBox _displayedBox;  // the current box as the player sees it: each roll may raise its tier
    std::function<void()> _onClose;

    Button _btnCanvas;
    Button _btnClose;  // skips the boxes and shows all rewards
    Text _txtCurrentItemName, _txtCurrentItemType, _txtNext;
    Ref<ContentSlotUI> _rewardSingleSlot;
    Ref<LootBoxSummaryUI> _scroll;
    BIND(
        _btnCanvas, _btnClose, _txtCurrentItemName, _txtCurrentItemType, _txtNext, _rewardSingleSlot, _scroll)
};

}  // namespace Orvanta
