#include "lobby/TopFrameUI.h"

#include "lobby/LobbyUI.h"
#include "settings/SettingUI.h"

namespace Orvanta {

REGISTER_COMPONENT(TopFrameUI)

void TopFrameUI::OnCreated() {
    _settingBtn.Clicked().Add([] { UIManager::Instance().OpenUI<SettingUI>(); });
    _homeBtn.Clicked().Add([] { UIManager::Instance().CloseAllUI(); });
    StartListening();
}

void TopFrameUI::Refresh() {
    for (const Ref<MoneyUI>& money : _moneyUis) money->Refresh();
    UpdateVisibility();
}

void TopFrameUI::UpdateVisibility() {
    const IBaseUI* screen = UIManager::Instance().Top(/*ignoreOverlays=*/true);
    Object().SetActive(!screen || screen->ShowTopFrameUI());
    const bool isHome = UIManager::Instance().IsOpenedUI<LobbyUI>();
    _settingBtn.SetActive(isHome);
    _homeBtn.SetActive(!isHome);
}

}  // namespace Orvanta
