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
    std::vector<RewardSlotData> SlotDataList;  // what is in it
    int RollCount = 0;                         // with which it climbs to that tier first
};

// Boxes that the player opens, one after the other. A touch anywhere leads on; in the end all that was in them is shown, and it
// flies to where it belongs.
class LootBoxRewardUI final : public IBaseUI {
public:
    // What came `besides` is seen in the end, with all that was in the boxes. Without anything it goes on at once.
    static void Open(std::vector<LootBoxReward> boxes, std::function<void()> onClose,
        std::vector<RewardSlotData> besides = {});

private:
    // Each is an animation of the file, which ends with `Finished`.
    enum class Sequence {
        BoxAppear,
        BoxIdle,
        BoxRoll,   // it gathers its strength, and then
        BoxClimb,  // is a better one
        BoxStay,   // or the same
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
    void OnFinished();
    void OnClickNext();
    void OnClickSkip();

    void ShowCurrentBox();
    void ShowTier();
    void Roll();
    void OpenBox();
    void ShowNextReward();
    void ShowAllRewards();
    void Leave();

    const LootBoxReward& CurrentChest() const { return _openedLootBoxes[_currentLootBoxIndex]; }
    bool IsLastChest() const { return _currentLootBoxIndex + 1 == _openedLootBoxes.size(); }
    bool IsLastContent() const { return _currentRewardIndex == CurrentChest().SlotDataList.size(); }

    Sequence _currentSequence{};
    std::vector<LootBoxReward> _openedLootBoxes;
    std::vector<RewardSlotData> _besides;
    size_t _currentLootBoxIndex = 0, _currentRewardIndex = 0;  // the next one to show
    MatchLootBox _matchLootBox;
    std::function<void()> _onClose;

    Button _btnCanvas, _btnClose;
    Text _txtCurrentItemName, _txtCurrentItemType, _txtNext;
    Ref<ContentSlotUI> _rewardSingleSlot;
    Ref<LootBoxSummaryUI> _scroll;
    BIND(
        _btnCanvas, _btnClose, _txtCurrentItemName, _txtCurrentItemType, _txtNext, _rewardSingleSlot, _scroll)
};

}  // namespace Orvanta
