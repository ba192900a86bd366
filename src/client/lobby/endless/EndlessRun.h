#pragma once

#include "data/modes/MatchType.h"
#include "tasks/Task.h"

// Functions that start or continue an endless run, or skip its current map. There is one run for each
// difficulty, and the backend chooses its maps.

namespace Orvanta::EndlessRun {

Task<> PlayFromStart(MatchType match);  // gives up the current run
Task<> Skip(MatchType match);           // skips the current map
// Continues the run with its current map. If the player has no life left, offers more lives instead.
Task<> Play(MatchType match);

}  // namespace Orvanta::EndlessRun
