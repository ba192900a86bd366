/*
 * Opens the popup for one skin and lets later presses in its list change the model. Open fills the
 * list with all skins of the same runner that pass the filter, while a ChangeSkin event replaces
 * only the model.
 */
#include "lobby/lockerroom/LockerRoomDetailUI.h"

#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(LockerRoomDetailUI)

void LockerRoomDetailUI::OnCreated() {
    _detailClose.Clicked().Add([] { UIManager::Instance().CloseUI<LockerRoomDetailUI>(); });
}

void LockerRoomDetailUI::Open(int skinId) {
    const CharacterSkinData* skin = DataManager::GetSkin(skinId);
    // An unknown skin id opens nothing, so a popup that is already open keeps its content.
    LockerRoomDetailUI* detail = skin ? UIManager::Instance().OpenUI<LockerRoomDetailUI>() : nullptr;
    if (!detail) return;
    detail->_detailFilter->UpdateFilterData(skin->HeroId);
    detail->_detailModel->Show(*skin);
}

void LockerRoomDetailUI::OnEvent(const RunnerUIEvent& event) {
    const CharacterSkinData* skin = DataManager::GetSkin(event.SkinId);
    if (skin && event.EventType == RunnerUIEvent::E::ChangeSkin) _detailModel->Show(*skin);
}

}  // namespace Orvanta
