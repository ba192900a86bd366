#pragma once

#include <string_view>

#include "data/modes/MatchType.h"
#include "definition/common.pb.h"

namespace Orvanta::Backend {

// These functions read and write a counter that UserState has once for each type of solo run. For the type
// ChallengeEasy and the counter "LifeCount", that is the field `challengeEasyLifeCount`.
int CountOf(const commons::UserState& state, MatchType type, std::string_view counter);
void SetCount(commons::UserState& state, MatchType type, std::string_view counter, int count);

}  // namespace Orvanta::Backend
