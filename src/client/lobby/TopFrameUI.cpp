#include "lobby/TopFrameUI.h"

#include "lobby/LobbyUI.h"
#include "settings/SettingUI.h"

namespace Orvanta {

REGISTER_COMPONENT(TopFrameUI)

void TopFrameUI::OnCreated() {
    _settingBtn.Clicked().Add([] { UIManager::Instance().OpenUI<SettingUI>(); });
    _homeBtn.Clicked().Add([] { UIManager::Instance().CloseAllUI(); });
}

void TopFrameUI::Active(bool active) {
    if (TopFrameUI* frame = UIManager::Instance().ActiveUI<TopFrameUI>(active)) frame->ShowWay();
}

void TopFrameUI::OnEnabled() {
    StartListening();
    Refresh();
}

void TopFrameUI::Refresh() {
    for (const Ref<MoneyUI>& money : _moneyUis) money->Refresh();
}

void TopFrameUI::ShowWay() {
    const bool isHome = UIManager::Instance().IsOpenedUI<LobbyUI>();
    _settingBtn.SetActive(isHome);
    _homeBtn.SetActive(!isHome);
}

}  // namespace Orvanta
