#pragma once

#include "lobby/pass/BattlePassIndicator.h"

namespace Orvanta {

// The lobby's button for the pass, with the player's progress in it.
class BattlePassInfoUI final : public View {
public:
    void RefreshBattlePassInfo();

private:
    void OnCreated() override;

    Button _btnOpenPass;
    Widget _alarmLayer;
    Ref<BattlePassIndicator> _indicator;
    BIND(_btnOpenPass, _alarmLayer, _indicator)
};

}  // namespace Orvanta
