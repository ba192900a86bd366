/*
 * Logs and opens the pass on a press, and refreshes the progress and the alarm on request.
 */
#include "lobby/pass/BattlePassInfoUI.h"

#include "hosted/Analytics.h"
#include "lobby/pass/BattlePassUI.h"

namespace Orvanta {

REGISTER_COMPONENT(BattlePassInfoUI)

void BattlePassInfoUI::OnCreated() {
    _btnOpenPass.Clicked().Add([] {
        Analytics::LogEvent("screen_view", {{"screen_name", "BattlePassUI"}, {"screen_class", "LobbyUI"}});
        Analytics::LogEvent("ov_open_BattlePassUI");
        BattlePassUI::Open();
    });
}

void BattlePassInfoUI::RefreshBattlePassInfo() {
    _indicator->ShowCurrentProgress();
    // Only this call updates the alarm, so it must run again after a reward is claimed.
    _alarmLayer.SetActive(BattlePassUI::HasClaimable());
}

}  // namespace Orvanta
