#pragma once

#include "lobby/pass/BattlePassRewardSlotUI.h"

namespace Orvanta {

// Explains a reward and how to get it. Stands beside the reward until the player presses something else, or
// for a few seconds.
class BattlePassExtraTrackTip final : public View {
public:
    void Show(const BattlePassRewardFocusEvent& focus);

private:
    void OnUpdate() override;

    double _shownSince = 0;

    Text _txtName, _txtDescription, _txtHint;
    BIND(_txtName, _txtDescription, _txtHint)
};

}  // namespace Orvanta
