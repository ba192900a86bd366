#pragma once

#include <optional>

#include "account/UserData.h"
#include "data/rewards/ContentType.h"
#include "lobby/currency/CurrencyAcquireEvent.h"
#include "tasks/Task.h"

// A gain is an amount that the player has received, such as 50 gold. After a race, and while a popup shows
// them, gains are held back: the counters don't include them yet. PlayAcquireEffect then lets icons fly to
// the counters, which add the gains.

namespace Orvanta::CurrencyChangeBroadcaster {

int AmountOf(const UserData& account, Currency currency);
std::optional<Currency> CurrencyOf(ContentType type);  // empty if no counter shows this type

// Call this before the player receives gains in the lobby that the counters shouldn't show yet. The gains are
// held back until PlayAcquireEffect(startPivot) is called. In other scenes, gains are always held back.
void HoldBackGains();

// Adds all held-back gains to their counters, after icons have flown there from `startPivot`. If `startPivot`
// is null, the counters change without icons. The task is done when all counters have changed.
Task<> PlayAcquireEffect(Widget startPivot = {});
// Lets icons fly to the counter of one currency, which then adds at most `amount` of the gain. The rest of
// the gain stays held back.
void PlayAcquireEffect(Currency currency, int amount, Widget startPivot);

int HeldBackAmount(Currency currency);

}  // namespace Orvanta::CurrencyChangeBroadcaster
