/*
 * Extends the shared maps tab with a button that opens the popup for a new map, and focuses this
 * button if the first load after the tab is shown yields an empty list.
 */
#include "lobby/world/mine/MyMapsTabUI.h"

#include "lobby/world/mine/CreateLevelPopupUI.h"
#include "lobby/world/mine/MyMapListProviderUI.h"
#include "online/GroupSessionManager.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(MyMapListProviderUI)
REGISTER_COMPONENT(MyMapsTabUI)

void MyMapsTabUI::OnCreated() {
    MapsTabUI::OnCreated();
    _btnCreateMap.Clicked().Add([] { UIManager::Instance().OpenUI<CreateLevelPopupUI>(); });
}

void MyMapsTabUI::OnEnabled() {
    MapsTabUI::OnEnabled();
    _isFirstLoad = true;
}

Routine MyMapsTabUI::RenderTab() {
    _btnCreateMap.SetActive(!GroupSessionManager::IsEnteredGroup());
    const Routine maps = MapsTabUI::RenderTab();
    co_await maps;
    if (_isFirstLoad && IsEmpty() && _btnCreateMap.Active()) _btnCreateMap.Focus();
    // Later renders leave the focus alone until the tab is enabled again.
    _isFirstLoad = false;
}

}  // namespace Orvanta
