#pragma once

#include <optional>

#include "lobby/pass/BattlePassTrackSlotData.h"
#include "screens/Screen.h"

namespace Orvanta {

// The player has touched a reward that can't be claimed, and wants to know more of it.
struct BattlePassRewardFocusEvent {
    BattlePassRewardData Reward;
    Widget Slot;
};

// A reward on the track. A touch claims it, or says why that isn't possible.
class BattlePassRewardSlotUI final : public View {
public:
    void ShowReward(const BattlePassRewardData& reward);
    const std::string& TaskId() const { return _rewardData->TaskId; }

    // All of these at once, shown one after the other. What can be counted flies from here to its counter.
    static void Claim(const std::vector<BattlePassRewardData>& rewards, Widget from);

private:
    void OnCreated() override;
    void OnClickClaim();

    std::optional<BattlePassRewardData> _rewardData;

    Button _btnClaim;
    Image _imgRewardIcon;
    Text _txtRewardName, _txtRewardAmount, _txtTierLocked;
    Widget _layerLocked, _layerClaimed;
    BIND(_btnClaim, _imgRewardIcon, _txtRewardName, _txtRewardAmount, _txtTierLocked, _layerLocked,
        _layerClaimed)
};

}  // namespace Orvanta
