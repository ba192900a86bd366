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
std::optional<Currency> CurrencyOf(ContentType type);  // empty if no counter shows this type

// Holds back gains in the lobby too, until PlayAcquireEffect(startPivot) is called. In other scenes, gains
// are always held back.
void HoldBack();

// Releases all gains, which fly from `startPivot` to their counters. If that is null, the counters change at
// once. The task is done when all gains have reached their counters.
Task<> PlayAcquireEffect(Widget startPivot = {});
// Releases the gains of one currency, but at most `amount`.
void PlayAcquireEffect(Currency currency, int amount, Widget startPivot);

int HeldBackAmount(Currency currency);

}  // namespace Orvanta::CurrencyChangeBroadcaster
