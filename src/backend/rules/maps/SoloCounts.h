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

// Returns whether the next try on the current map costs no life.
bool HasFreeTry(const commons::UserState& state, MatchType type);
// Called when the player gets a new map, on which the first try costs no life. Also called when the player
// has already paid a life for the next try.
void GiveFreeTry(commons::UserState& state, MatchType type);
// Called when a try has ended. The next one on the same map costs a life.
void UseUpFreeTry(commons::UserState& state, MatchType type);

}  // namespace Orvanta::Backend
