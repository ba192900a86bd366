#pragma once

#include "data/modes/MatchType.h"
#include "tasks/Task.h"

// What a player can do in the endless run of a difficulty. The backend knows which maps follow each other.

namespace Orvanta::EndlessRun {

Task<> PlayFromStart(MatchType match);
Task<> Skip(MatchType match);  // the map that it is at
// Where it has come to. Who has no life left for it can get some.
Task<> Play(MatchType match);

}  // namespace Orvanta::EndlessRun
