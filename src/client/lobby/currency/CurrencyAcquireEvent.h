#pragma once

#include "screens/Widget.h"

namespace Orvanta {

// The amounts that counters show.
enum class Currency {
    Gold,
    Gem,
    RunnerMaterial,
    TrainingPassPoint,
    WeeklyMissionPoint,
    Exp,
    BoxTicket,
    Trophies,
};

// Posted when a gain is shown to the player. Icons then fly from `StartPivot` to the counter of the currency.
// If `StartPivot` is null, the counter changes at once.
struct CurrencyAcquireEvent {
    Orvanta::Currency Currency{};
    int Amount = 0;
    Widget StartPivot;
};

}  // namespace Orvanta
