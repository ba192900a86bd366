#include "lobby/MoneyUI.h"

#include <algorithm>

#include "account/UserDataManager.h"
#include "lobby/LobbyUI.h"
#include "lobby/currency/CurrencyChangeBroadcaster.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(MoneyUI)

namespace {

// What there is a counter for.
struct Counted {
    CurrencyType Type;
    Orvanta::Currency Currency;
    int UserData::*Amount;
};
constexpr Counted counted[] = {
    {CurrencyType::Gold, Currency::Gold, &UserData::Gold},
    {CurrencyType::Gem, Currency::Gem, &UserData::Gem},
};

const Counted& Find(CurrencyType type) {
    return *std::ranges::find(counted, type, &Counted::Type);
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
    const Counted& money = Find(_currencyType);
    const int amount = UserDataManager::Instance().UserData.*money.Amount;
    Self().SetSetting("amount", amount - CurrencyChangeBroadcaster::HeldBack(money.Currency) - _flying);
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
