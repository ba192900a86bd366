#pragma once

#include <string>
#include <vector>

#include "core/EnumNames.h"
#include "core/Text.h"

namespace Orvanta {

// The tutorials. Each is shown once. If several tutorials could start, the first of them in this order
// starts.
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

// Returns the id of a task, such as "tu_powerups", that is claimed when the player has seen the tutorial.
inline std::string GetTutorialTaskId(TutorialStep step) {
    return "tu_" + Lower(EnumName(step));
}

inline std::vector<std::string> AllTutorialTaskIds() {
    std::vector<std::string> taskIds;
    for (const std::string_view name : EnumNames<TutorialStep>()) {
        const TutorialStep step = EnumFromName<TutorialStep>(name).value_or(TutorialStep::None);
        if (step != TutorialStep::None) taskIds.push_back(GetTutorialTaskId(step));
    }
    return taskIds;
}

}  // namespace Orvanta
