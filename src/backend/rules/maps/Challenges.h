#pragma once

#include <string>

#include "data/modes/MatchType.h"
#include "store/Account.h"

// Endless runs: one map of a difficulty after the other. Each that is cleared brings a point and a life; in the end
// only the highest score counts.

namespace Orvanta::Backend {

std::string ChallengeMapOf(Commons::UserState& state, MatchType type);  // that the player is at, or empty
void BeginChallenge(Account& account, MatchType type);
void SkipChallengeMap(Account& account, MatchType type);

// Nothing happens if that isn't the map that the run is at.
void ClearChallengeMap(Account& account, MatchType type, const std::string& docId);

}  // namespace Orvanta::Backend
