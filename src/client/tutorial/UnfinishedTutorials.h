#pragma once

#include <optional>

#include "data/progression/TutorialStep.h"

namespace Orvanta {

// Those in the middle of which the game was closed, or something came in between. For the backend the player has seen a tutorial
// as soon as it has begun, so this machine remembers how many of its sets of commands were done.
namespace UnfinishedTutorials {

std::optional<int> SetsDone(TutorialStep step);
void Remember(TutorialStep step, int setsDone);
void Forget(TutorialStep step);

}  // namespace UnfinishedTutorials
}  // namespace Orvanta
