#pragma once

#include <string_view>

#include "data/modes/MatchType.h"
#include "definition/common.pb.h"

namespace Orvanta::Backend {

// Read and write the counters of an account for one kind of solo run. `counter` is the end of the field's
// name: for ChallengeEasy, "LifeCount" is the field challengeEasyLifeCount.
int CountOf(const commons::UserState& state, MatchType type, std::string_view counter);
void SetCount(commons::UserState& state, MatchType type, std::string_view counter, int count);

}  // namespace Orvanta::Backend
