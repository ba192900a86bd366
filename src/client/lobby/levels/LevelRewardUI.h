#pragma once

#include "events/EventBus.h"
#include "lobby/levels/LevelRewardSlotUI.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Base class of screens that show a track of levels. The track opens at a reward that can be claimed, or else
// at the player's level. The QML file of such a screen derives from LevelRewardFrame.
class LevelRewardUI : public IBaseUI, Listeners<UserDataSyncEvent, LevelRewardEvent> {
protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { StopListening(); }
    Task<> OnOpen() override;
    void Refresh() override;

    virtual RewardTrack GetRewardTrack() const = 0;
    void RefreshAndScrollToInitialSlot();
    // Called when the track has been scrolled or updated. `level` is the result of FindLevelInView.
    virtual void OnScrolledTo(const LevelRewardSlotData& /*level*/) {}

    Ref<LevelRewardListUI> _scroll;

private:
    void OnEvent(const UserDataSyncEvent& /*account*/) override { Refresh(); }
    void OnEvent(const LevelRewardEvent& click) override;
    void OnClickGetRewardAll();
    const LevelRewardSlotData& FindNextReward() const;
    void DescribeRewardOf(const LevelRewardSlotData& level) const;
    std::string RewardState(const LevelRewardSlotData& level) const;

    // The visible part of the track. The unit is the width of a slot.
    struct VisiblePart {
        float Start = 0, Length = 0;
        float End() const { return Start + Length; }
    };
    void UpdateButtonsAndLevelInView();
    void ShowButtonToInitialSlot(const VisiblePart& visible) const;
    size_t FindLevelInView(const VisiblePart& visible) const;

    RewardTrack _levelReward;

    Button _btnClose, _btnGetRewardAll;
    Button _btnShortcutLeft, _btnShortcutRight;  // scroll back to the initial slot
    Text _textUserLevel, _textCurrentExp, _textRewardName, _textRewardInfo;
    BIND(_scroll, _btnClose, _btnGetRewardAll, _btnShortcutLeft, _btnShortcutRight, _textUserLevel,
        _textCurrentExp, _textRewardName, _textRewardInfo)
};

}  // namespace Orvanta
