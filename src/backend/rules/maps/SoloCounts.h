#pragma once

#include <string_view>

#include "data/modes/MatchType.h"
#include "definition/common.pb.h"

namespace Orvanta::Backend {

// What an account counts for each way to run alone, by the end of the field's name: "LifeCount" of ChallengeEasy is its
// challengeEasyLifeCount.
int CountOf(const commons::UserState& state, MatchType type, std::string_view what);
void SetCount(commons::UserState& state, MatchType type, std::string_view what, int count);

}  // namespace Orvanta::Backend
