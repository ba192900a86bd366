#include "lobby/MoneyUI.h"

#include "lobby/LobbyUI.h"
#include "options/UserDataManager.h"
#include "presentation/AtlasManager.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(MoneyUI)

namespace {

int AmountOf(CurrencyType currency) {
    const UserData& player = UserDataManager::Instance().UserData;
    switch (currency) {
        case CurrencyType::Gold:
            return player.Gold;
        case CurrencyType::Gem:
            return player.Gem;
        case CurrencyType::RunnerMaterial:
            return player.HeroMaterial;
        case CurrencyType::SuperCoin:
            return player.SuperCoin;
        default:
            return 0;
    }
}

std::string IconOf(CurrencyType currency) {
    return currency == CurrencyType::Gold ? "IMG_ui_icon_gold_detail" : "IMG_ui_icon_gem_detail";
}

}  // namespace

void MoneyUI::OnCreated() {
    _icon.Set(AtlasManager::GetSprite(IconOf(_currencyType)));
    _btn.Clicked().Add(*this, &MoneyUI::OnClick);
}

void MoneyUI::Refresh() {
    Self().SetSetting("amount", AmountOf(_currencyType));
}

// The way to the shop.
void MoneyUI::OnClick() {
    if (LobbyUI* lobby = UIManager::Instance().GetUI<LobbyUI>()) lobby->SayLater();
}

}  // namespace Orvanta
