#pragma once

#include <string_view>

#include "data/modes/MatchType.h"
#include "definition/common.pb.h"

namespace Orvanta::Backend {

// Some counters exist for each type of solo run, in a field of their own: challengeEasyLifeCount has the
// lives for ChallengeEasy. These functions read and write such a field. `counter` is the last part of its
// name, "LifeCount".
int CountOf(const commons::UserState& state, MatchType type, std::string_view counter);
void SetCount(commons::UserState& state, MatchType type, std::string_view counter, int count);

}  // namespace Orvanta::Backend
