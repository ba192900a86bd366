#pragma once

#include <optional>

#include "account/UserData.h"
#include "data/rewards/ContentType.h"
#include "lobby/currency/CurrencyAcquireEvent.h"
#include "tasks/Task.h"

// Gains from races, and gains that a popup is presenting, are held back: counters don't include them yet.
// PlayAcquireEffect releases gains, which then fly to their counters.

namespace Orvanta::CurrencyChangeBroadcaster {

int AmountOf(const UserData& account, Currency currency);
std::optional<Currency> CurrencyOf(ContentType type);  // empty if no counter shows it

// Holds back gains in the lobby too, until PlayAcquireEffect(startPivot) is called. In other scenes, gains
// are always held back.
void HoldBack();
Task<> PlayAcquireEffect(Widget startPivot = {});  // releases all gains; done when they have arrived
void PlayAcquireEffect(Currency currency, int amount, Widget startPivot);  // releases at most `amount`
int HeldBack(Currency currency);

}  // namespace Orvanta::CurrencyChangeBroadcaster
