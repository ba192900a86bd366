#pragma once

#include <optional>

#include "account/UserData.h"
#include "data/rewards/ContentType.h"
#include "lobby/currency/CurrencyAcquireEvent.h"
#include "tasks/Task.h"

// Counters show the amounts of the account, without gains that are held back: those from races, and those
// that a popup still presents. PlayAcquireEffect releases gains, which then fly to their counters.

namespace Orvanta::CurrencyChangeBroadcaster {

int AmountOf(const UserData& account, Currency currency);
std::optional<Currency> CurrencyOf(ContentType type);  // empty if no counter shows it

// also holds back gains in the lobby, until the next PlayAcquireEffect(startPivot)
void HoldBack();
Task<> PlayAcquireEffect(Widget startPivot = {});  // releases all gains; done when they have arrived
void PlayAcquireEffect(Currency currency, int amount, Widget startPivot);  // releases at most `amount`
int HeldBack(Currency currency);

}  // namespace Orvanta::CurrencyChangeBroadcaster
