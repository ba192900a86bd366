#pragma once

#include "account/UserData.h"
#include "lobby/MoneyUI.h"
#include "presentation/UIManager.h"

namespace Orvanta {

// The bar at the top of most screens of the lobby. Shows the player's gold and gems, and a button that opens
// the settings or leads back to the lobby's main screen.
class TopFrameUI final : public IBaseUI, Listeners<UIDepthChangeEvent, UserDataSyncEvent> {
public:
    void Refresh() override;

private:
    void OnCreated() override;
    void OnEnabled() override { Refresh(); }
    void OnEvent(const UIDepthChangeEvent& /*change*/) override { AdaptToOpenScreen(); }
    void OnEvent(const UserDataSyncEvent& /*account*/) override { Refresh(); }
    void AdaptToOpenScreen();

    Button _settingBtn, _homeBtn;
    std::vector<Ref<MoneyUI>> _moneyUis;
    BIND(_settingBtn, _homeBtn, _moneyUis)
};

}  // namespace Orvanta
