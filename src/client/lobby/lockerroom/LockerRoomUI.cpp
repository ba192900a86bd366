/*
 * Connects the list of runners with the list of skins through RunnerUIEvent. A FocusRunner event
 * lists the skins of that runner, and a ChangeSkin event opens the detail popup.
 */
#include "lobby/lockerroom/LockerRoomUI.h"

#include "account/UserDataManager.h"
#include "lobby/lockerroom/LockerRoomDetailUI.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(LockerRoomUI)

void LockerRoomUI::OnCreated() {
    _lockerRoomClose.Clicked().Add([] { UIManager::Instance().CloseUI<LockerRoomUI>(); });
}

Task<> LockerRoomUI::OnOpen() {
    _lockerRoomRunner->UpdateData();
    _lockerRoomRunner->ScrollToStart();
    const UserData& player = UserDataManager::Instance().UserData;
    const int heroId = player.SelectedHeroId;
    // This event also reaches OnEvent, which fills the skin list, so the screen has to be
    // listening by now.
    RunnerUIEvent::Trigger(RunnerUIEvent::E::FocusRunner, heroId, player.GetHeroEquippedSkin(heroId));
    return {};
}

void LockerRoomUI::OnEvent(const RunnerUIEvent& event) {
    if (event.EventType == RunnerUIEvent::E::FocusRunner) _lockerRoomFilter->UpdateFilterData(event.RunnerId);
    if (event.EventType == RunnerUIEvent::E::ChangeSkin) LockerRoomDetailUI::Open(event.SkinId);
}

}  // namespace Orvanta
