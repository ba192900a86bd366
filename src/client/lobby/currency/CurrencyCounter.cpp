#include "lobby/currency/CurrencyCounter.h"

#include "account/UserDataManager.h"
#include "lobby/currency/CurrencyChangeBroadcaster.h"

namespace Orvanta {

int CurrencyCounter::ArrivedAmount() const {
    using namespace CurrencyChangeBroadcaster;
    if (!_currency) return 0;
    const int accountAmount = AmountOf(UserDataManager::Instance().UserData, *_currency);
    return accountAmount - HeldBackAmount(*_currency) - _flyingAmount;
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
