#pragma once

#include <string>
#include <vector>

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

inline std::vector<std::string> AllTutorialTaskIds() {
    std::vector<std::string> tasks;
    for (const std::string_view name : EnumNames<TutorialStep>())
        if (const TutorialStep step = EnumFromName<TutorialStep>(name).value_or(TutorialStep::None);
            step != TutorialStep::None)
            tasks.push_back(GetTutorialTaskId(step));
    return tasks;
}

}  // namespace Orvanta
