#pragma once

#include "account/UserData.h"
#include "lobby/currency/CurrencyAcquireEvent.h"

// Counters show what the account has. But what was won in a race, or is still presented in a popup, they hold back until the
// player can see it come.

namespace Orvanta::CurrencyChangeBroadcaster {

int AmountOf(const UserData& account, Currency currency);
void HoldBack();  // what is won from now on, until it is played
void PlayAcquireEffect(Widget startPivot = {});
int HeldBack(Currency currency);

}  // namespace Orvanta::CurrencyChangeBroadcaster
