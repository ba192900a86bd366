#pragma once

#include <optional>

#include "data/progression/TutorialStep.h"

namespace Orvanta {

// Stores which tutorials have started but not ended, and how many of their command sets were completed. This
// is stored on the device, because for the backend, a tutorial has been seen as soon as it starts.
//
// A tutorial that crashes the game must not start again and again. So the starts since the last progress are
// counted, and a tutorial that has been killed twice without progress is no longer unfinished.
namespace UnfinishedTutorials {

std::optional<int> CountCompletedCommandSets(TutorialStep step);  // empty unless the tutorial is unfinished
void CountStart(TutorialStep step);
// Stores progress, or that the tutorial was interrupted in good order. Both reset the number of starts.
void Store(TutorialStep step, int completedCommandSets);
void Remove(TutorialStep step);

}  // namespace UnfinishedTutorials
}  // namespace Orvanta
