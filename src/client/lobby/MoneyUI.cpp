#include "lobby/MoneyUI.h"

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "lobby/shop/ShopUI.h"
#include "online/GroupSessionManager.h"
#include "presentation/AtlasManager.h"
#include "presentation/UIManager.h"
#include "presentation/popups/AnnouncementUI.h"
#include "presentation/popups/CommonDialogUI.h"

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

// Returns the key of a text that says where to get more of a currency that the shop doesn't sell. Empty if
// the shop sells it.
static std::string_view SourceTextKey(CurrencyType type) {
    if (type == CurrencyType::Gem && !ShopUI::SellsGems()) return "shopui_more_gems";
    return type == CurrencyType::RunnerMaterial ? "shopui_more_stamps" : "";
}

void MoneyUI::OnCreated() {
    _currency = CurrencyOf(_currencyType);
    _icon.Set(AtlasManager::GetSprite(GetIconPath(_currencyType)));
    _btn.Clicked().Add([this] { OnClick(); });
}

// Opens the shop's currencies. Asks first if the shop isn't open, because the press may have been an
// accident.
void MoneyUI::OnClick() const {
    const bool isInParty = GroupSessionManager::IsEnteredGroup();
    const std::string_view sourceTextKey = SourceTextKey(_currencyType);
    if (!isInParty && !sourceTextKey.empty())
        return AnnouncementUI::Open(LocalizationManager::Get(sourceTextKey));
    const auto goToShop = [] { ShopUI::Open(ShopTabType::Currency); };
    const bool isInShop = UIManager::Instance().IsOpenedUI<ShopUI>();
    // In a party, this only shows a message that the shop is closed.
    if (isInShop || isInParty) return goToShop();
    const std::string question = Lower(Format("shopui_move_to_buying_{0}", _currencyType));
    CommonDialogUI::Open(LocalizationManager::Get(question), goToShop);
}

void MoneyUI::Refresh() {
    const bool isCoin = _currencyType == CurrencyType::SuperCoin;
    Self().SetSetting("amount", isCoin ? UserDataManager::Instance().UserData.SuperCoin : ArrivedAmount());
}

}  // namespace Orvanta
