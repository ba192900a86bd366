#pragma once

#include "lobby/pass/BattlePassRewardSlotUI.h"

namespace Orvanta {

// Explains a reward and how to get it. Appears beside the reward, and disappears after a few seconds or when
// the player presses something else.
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
