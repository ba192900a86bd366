#pragma once

#include "lobby/pass/BattlePassIndicator.h"

namespace Orvanta {

// The way to the pass, with how far the player is in it.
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
