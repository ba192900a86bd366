#pragma once

#include "screens/Widget.h"

namespace Orvanta {

// What is counted where the player sees it.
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

// The player has won some, and now sees it come. It flies from `StartPivot` to its counter; none if it comes from nowhere.
struct CurrencyAcquireEvent {
    Orvanta::Currency Currency{};
    int Amount = 0;
    Widget StartPivot;
};

}  // namespace Orvanta
