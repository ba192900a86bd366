#include "lobby/pass/BattlePassInfoUI.h"

#include "lobby/pass/BattlePassUI.h"

namespace Orvanta {

REGISTER_COMPONENT(BattlePassInfoUI)

void BattlePassInfoUI::OnCreated() {
    _btnOpenPass.Clicked().Add([] { BattlePassUI::Open(); });
}

void BattlePassInfoUI::RefreshBattlePassInfo() {
    _indicator->ShowCurrentProgress();
    _alarmLayer.SetActive(BattlePassUI::HasClaimable());
}

}  // namespace Orvanta
