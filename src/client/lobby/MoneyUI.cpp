#include "lobby/MoneyUI.h"

#include "account/UserDataManager.h"
#include "lobby/shop/ShopUI.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(MoneyUI)

static std::optional<Currency> CurrencyOf(CurrencyType type) {
    switch (type) {
        case CurrencyType::Gold:
            return Currency::Gold;
        case CurrencyType::Gem:
            return Currency::Gem;
        case CurrencyType::RunnerMaterial:
            return Currency::RunnerMaterial;
        default:
            return {};
    }
}

void MoneyUI::OnCreated() {
    _currency = CurrencyOf(_currencyType);
    _icon.Set(AtlasManager::GetSprite(GetIconPath(_currencyType)));
    _btn.Clicked().Add([] { ShopUI::Open(ShopTabType::Currency); });
}

void MoneyUI::Refresh() {
    const bool isCoin = _currencyType == CurrencyType::SuperCoin;
    Self().SetSetting("amount", isCoin ? UserDataManager::Instance().UserData.SuperCoin : Arrived());
}

}  // namespace Orvanta
