#include "lobby/currency/CurrencyCounter.h"

#include "account/UserDataManager.h"
#include "lobby/currency/CurrencyChangeBroadcaster.h"

namespace Orvanta {

int CurrencyCounter::Arrived() const {
    using namespace CurrencyChangeBroadcaster;
    if (!_currency) return 0;
    return AmountOf(UserDataManager::Instance().UserData, *_currency) - HeldBack(*_currency) - _flying;
}

void CurrencyCounter::OnDisabled() {
    StopListening();
    _flying = 0;
}

void CurrencyCounter::OnEvent(const CurrencyAcquireEvent& gain) {
    if (gain.Currency != _currency) return;
    _flying += gain.Amount;
    _acquireEffectUI->Fly(gain.StartPivot, gain.Amount, [this, amount = gain.Amount] {
        _flying -= amount;
        Refresh();
    });
}

}  // namespace Orvanta
