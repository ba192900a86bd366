#pragma once

#include "account/UserData.h"
#include "events/EventBus.h"
#include "screens/Screen.h"

namespace Orvanta {

// Shows the reward of the daily puzzle, and whether the player has claimed it.
class PuzzleRewardUI final : public View, Listener<UserDataSyncEvent> {
    void OnEnabled() override;
    void OnDisabled() override { StopListening(); }
    void OnEvent(const UserDataSyncEvent& /*account*/) override { Refresh(); }
    void Refresh() const;

    Image _rewardIcon;
    Text _rewardAmountText;
    Widget _dailyPuzzleCheck;  // the tick for a claimed reward
    BIND(_rewardIcon, _rewardAmountText, _dailyPuzzleCheck)
};

}  // namespace Orvanta
