#pragma once

#include <optional>

#include "data/progression/TutorialStep.h"

namespace Orvanta {

// Stores which tutorials have started but not ended, and how many of their command sets were completed. This
// is stored on the device, because for the backend, a tutorial has been seen as soon as it starts.
namespace UnfinishedTutorials {

std::optional<int> CountCompletedCommandSets(TutorialStep step);  // empty unless the tutorial is unfinished
void Store(TutorialStep step, int completedCommandSets);
void Remove(TutorialStep step);

}  // namespace UnfinishedTutorials
}  // namespace Orvanta
