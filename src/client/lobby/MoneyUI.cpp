#include "lobby/MoneyUI.h"

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "lobby/shop/ShopUI.h"
#include "presentation/AtlasManager.h"
#include "presentation/UIManager.h"
#include "presentation/popups/AnnouncementUI.h"
#include "presentation/popups/CommonDialogUI.h"

namespace Orvanta {

REGISTER_COMPONENT(MoneyUI)

// When the player gains gold, for example, icons fly to its counter. The enum `Currency` lists what has such
// a counter. Returns an empty value for other currencies.
static std::optional<Currency> AnimatedCurrency(CurrencyType type) {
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

// If the shop doesn't sell the currency, returns the key of a text that says where to get more of it.
// Otherwise returns an empty key.
static std::string_view SourceTextKey(CurrencyType type) {
    if (type == CurrencyType::Gem && !ShopUI::SellsGems()) return "shopui_more_gems";
    if (type == CurrencyType::RunnerMaterial) return "shopui_more_stamps";
    return "";
}

void MoneyUI::OnCreated() {
    _currency = AnimatedCurrency(_currencyType);
    _icon.Set(AtlasManager::GetSprite(GetIconPath(_currencyType)));
    _btn.Clicked().Add([this] { OnClick(); });
}

// Opens the shop's page of currencies. If the player isn't in the shop yet, asks first, because the press may
// have been an accident.
void MoneyUI::OnClick() const {
    const auto openCurrencies = [] { ShopUI::Open(ShopTabType::Currency); };
    if (ShopUI::AnnounceIfClosed()) return;
    const std::string_view sourceTextKey = SourceTextKey(_currencyType);
    if (!sourceTextKey.empty()) return AnnouncementUI::Open(LocalizationManager::Get(sourceTextKey));
    if (UIManager::Instance().IsOpenedUI<ShopUI>()) return openCurrencies();
    const std::string questionKey = Lower(Format("shopui_move_to_buying_{0}", _currencyType));
    CommonDialogUI::Open(LocalizationManager::Get(questionKey), openCurrencies);
}

void MoneyUI::Refresh() {
    // There is no Currency for super coins, so AmountToShow() returns 0 for them.
    const bool isSuperCoin = _currencyType == CurrencyType::SuperCoin;
    Self().SetSetting(
        "amount", isSuperCoin ? UserDataManager::Instance().UserData.SuperCoin : AmountToShow());
}

}  // namespace Orvanta
