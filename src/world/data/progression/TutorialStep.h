#pragma once

#include <string>

#include "core/EnumNames.h"
#include "core/Text.h"

namespace Orvanta {

// What the game explains once. Where several could be shown, the first one is.
enum class TutorialStep {
    None,
    InGameControl,
    Attendance,
    Matchmaking,
    IncreaseAccountLevel,
    PowerUps,
    RunnerUpgrade,
    PowerUpUpgrade,
    IncreaseMasteryLevel,
    CreateMap
};

// The account's task that is claimed when the player has seen it: "tu_powerups".
inline std::string GetTutorialTaskId(TutorialStep step) {
    return "tu_" + Lower(EnumName(step));
}

}  // namespace Orvanta
