#pragma once

#include "data/modes/MatchType.h"
#include "definition/common.pb.h"

namespace Orvanta::Backend {

// UserState has these counters for each type of solo run that needs them. For example, the field
// `challengeEasyLifeCount` is the LifeCount for the type ChallengeEasy.
enum class SoloCounter { AttemptCount, HighestScore, LifeCount, SkipCount };

int CountOf(const commons::UserState& state, MatchType type, SoloCounter counter);
void SetCount(commons::UserState& state, MatchType type, SoloCounter counter, int count);
void IncrementCount(commons::UserState& state, MatchType type, SoloCounter counter);

// Called when the player gets a new map. The first try on it costs no life.
void GiveFreeTry(commons::UserState& state, MatchType type);
// Called when a try has ended. The next one on the same map costs a life.
void UseUpFreeTry(commons::UserState& state, MatchType type);

}  // namespace Orvanta::Backend
