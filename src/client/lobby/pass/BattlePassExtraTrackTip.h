#pragma once

#include "lobby/pass/BattlePassRewardSlotUI.h"

namespace Orvanta {

// What a reward is, and how it can be had. It stands beside the reward until the player touches something else,
// or has had time to read it.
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
