#pragma once

#include <optional>

#include "lobby/pass/BattlePassTrackSlotData.h"
#include "screens/Screen.h"

namespace Orvanta {

// Posted when the player presses a reward that can't be claimed.
struct BattlePassRewardFocusEvent {
    BattlePassRewardData Reward;
    Widget Slot;
};

// A reward on the track. A press claims the reward, or shows why that isn't possible.
class BattlePassRewardSlotUI final : public View {
public:
    void ShowReward(const BattlePassRewardData& reward);
    const std::string& TaskId() const { return _rewardData->TaskId; }

    // Claims the rewards, except those that can't be claimed now, and shows them one after the other.
    // Currencies fly from `startOfFlight` to their counters.
    static void Claim(const std::vector<BattlePassRewardData>& rewards, Widget startOfFlight);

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
