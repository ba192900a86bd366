#include "lobby/MoneyUI.h"

#include <optional>

#include "account/UserDataManager.h"
#include "lobby/LobbyUI.h"
#include "lobby/currency/CurrencyChangeBroadcaster.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(MoneyUI)

namespace {

struct Counted {
    int UserData::*Amount = nullptr;            // none of real money
    std::optional<Orvanta::Currency> Currency;  // none if it doesn't fly to its counter
};

Counted Find(CurrencyType type) {
    switch (type) {
        case CurrencyType::Gold:
            return {&UserData::Gold, Currency::Gold};
        case CurrencyType::Gem:
            return {&UserData::Gem, Currency::Gem};
        case CurrencyType::RunnerMaterial:
            return {&UserData::HeroMaterial, Currency::RunnerMaterial};
        case CurrencyType::SuperCoin:
            return {&UserData::SuperCoin};
        case CurrencyType::Cash:
            break;
    }
    return {};
}

}  // namespace

void MoneyUI::OnCreated() {
    _icon.Set(AtlasManager::GetSprite(GetIconPath(_currencyType)));
    _btn.Clicked().Add(&LobbyUI::SayLater);  // the way to the shop
}

void MoneyUI::OnDisabled() {
    StopListening();
    _flying = 0;
}

void MoneyUI::Refresh() {
    const Counted money = Find(_currencyType);
    const int amount = money.Amount ? UserDataManager::Instance().UserData.*money.Amount : 0;
    const int heldBack = money.Currency ? CurrencyChangeBroadcaster::HeldBack(*money.Currency) : 0;
    Self().SetSetting("amount", amount - heldBack - _flying);
}

void MoneyUI::OnEvent(const CurrencyAcquireEvent& gain) {
    if (gain.Currency != Find(_currencyType).Currency) return;
    _flying += gain.Amount;
    _acquireEffectUI->Fly(gain.StartPivot, gain.Amount, [this, amount = gain.Amount] {
        _flying -= amount;
        Refresh();
    });
}

}  // namespace Orvanta
