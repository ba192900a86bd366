/*
 * Switches between the two pages of the pass through toggles, and marks each page that has
 * something to claim with an alarm. Account changes refresh the indicator and the alarms here,
 * while the pages refresh themselves.
 */
#include "lobby/pass/BattlePassUI.h"

#include "account/UserDataManager.h"

namespace Orvanta {

REGISTER_COMPONENT(BattlePassUI)

void BattlePassUI::Open(BattlePassPage page) {
    // If the screen doesn't open, no page is selected.
    if (const BattlePassUI* pass = UIManager::Instance().OpenUI<BattlePassUI>())
        pass->_toggleMap.at(page).SetOn(true);
}

bool BattlePassUI::HasClaimable() {
    // Refresh uses the same two checks for the alarms, so change both together.
    return BattlePassTrackProvider::HasClaimable(UserDataManager::Instance().UserData) ||
           BattlePassMissionPageUI::HasClaimable();
}

void BattlePassUI::OnCreated() {
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseUI<BattlePassUI>(); });
    // The handler keeps its own copy of the page, because it runs long after the loop's bindings
    // are gone.
    for (const auto& [page, toggle] : _toggleMap)
        toggle.Changed().Add([this, page = page](bool on) { Page(page).Self().SetActive(on); });
}

Task<> BattlePassUI::OnOpen() {
    Refresh();
    _trackPage->MoveToCurrentSlot();
    return {};
}

void BattlePassUI::Refresh() {
    _indicator->ShowCurrentProgress();
    _alarms[BattlePassPage::Track].SetActive(
        BattlePassTrackProvider::HasClaimable(UserDataManager::Instance().UserData));
    _alarms[BattlePassPage::Mission].SetActive(BattlePassMissionPageUI::HasClaimable());
}

BattlePassPageUI& BattlePassUI::Page(BattlePassPage page) const {
    if (page == BattlePassPage::Track) return *_trackPage;
    return *_missionPage;
}

}  // namespace Orvanta
