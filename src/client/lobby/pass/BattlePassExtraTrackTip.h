#pragma once

#include "events/EventBus.h"
#include "lobby/pass/BattlePassRewardSlotUI.h"

namespace Orvanta {

// What a reward is, and how it can be had. It stands beside the reward until the player touches something else.
class BattlePassExtraTrackTip final : public View, Listener<BattlePassRewardFocusEvent> {
    void OnCreated() override;
    void OnUpdate() override;
    void OnEvent(const BattlePassRewardFocusEvent& focus) override;

    Vector2 _seenAt;  // the reward, when it was touched

    Text _txtName, _txtDescription, _txtHint;
    BIND(_txtName, _txtDescription, _txtHint)
};

}  // namespace Orvanta
