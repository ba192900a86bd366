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
    AdaptToOpenScreen();
}

// Hides the bar if ShowTopFrameUI of the open screen returns false. Shows the settings button on the lobby's
// main screen, and the home button on all other screens.
void TopFrameUI::AdaptToOpenScreen() {
    const IBaseUI* openScreen = UIManager::Instance().Top(UIManager::IgnoreOverlays);
    Object().SetActive(!openScreen || openScreen->ShowTopFrameUI());
    const bool isMainScreenOpen = UIManager::Instance().IsOpenedUI<LobbyUI>();
    _settingBtn.SetActive(isMainScreenOpen);
    _homeBtn.SetActive(!isMainScreenOpen);
}

}  // namespace Orvanta
