#pragma once

#include <optional>

#include "account/UserData.h"
#include "data/rewards/ContentType.h"
#include "lobby/currency/CurrencyAcquireEvent.h"
#include "tasks/Task.h"

// Counters show what the account has. But what was won in a race, or is still presented in a popup, they hold back until the
// player can see it come.

namespace Orvanta::CurrencyChangeBroadcaster {

int AmountOf(const UserData& account, Currency currency);
std::optional<Currency> CurrencyOf(ContentType type);  // none if it isn't counted anywhere

void HoldBack();                                   // what is won from now on, until it is played
Task<> PlayAcquireEffect(Widget startPivot = {});  // done when the player has seen it
void PlayAcquireEffect(
    Currency currency, int amount, Widget startPivot);  // only so much of what is held back
int HeldBack(Currency currency);

}  // namespace Orvanta::CurrencyChangeBroadcaster
