#include "lobby/currency/CurrencyCounter.h"

#include <algorithm>

#include "account/UserDataManager.h"
#include "lobby/currency/CurrencyChangeBroadcaster.h"

namespace Orvanta {

int CurrencyCounter::AmountToShow() const {
    using namespace CurrencyChangeBroadcaster;
    if (!_currency) return 0;
    const int accountAmount = AmountOf(UserDataManager::Instance().UserData, *_currency);
    const int arrivedAmount = accountAmount - HeldBackAmount(*_currency) - _flyingAmount;
    // The difference can be negative, for example if a new week has reset the points while a gain was flying.
    return std::max(arrivedAmount, 0);
}

void CurrencyCounter::OnDisabled() {
    StopListening();
    _flyingAmount = 0;
}

void CurrencyCounter::OnEvent(const CurrencyAcquireEvent& gain) {
    if (gain.Currency != _currency) return;
    _flyingAmount += gain.Amount;
    _acquireEffectUI->Fly(gain.StartPivot, gain.Amount, [this, amount = gain.Amount] {
        _flyingAmount -= amount;
        Refresh();
    });
}

}  // namespace Orvanta
