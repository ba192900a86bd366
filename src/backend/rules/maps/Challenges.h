#pragma once

#include <string>

#include "data/modes/MatchType.h"
#include "store/Account.h"

// Endless runs, called challenges in the protocol. The player finishes maps of the same difficulty, one
// after another. Each finished map earns a point and a life. Only the highest score of all runs counts for
// the ranking.

namespace Orvanta::Backend {

// Returns the document id of the map that the player has to finish next; empty before the first run.
std::string ChallengeMapOf(Commons::UserState& state, MatchType type);
void BeginChallenge(Account& account, MatchType type);  // replaces the previous run of this type
void SkipChallengeMap(Account& account, MatchType type);

// Called when the player has finished a map. Does nothing if it isn't the current map of the endless run.
void FinishChallengeMap(Account& account, MatchType type, const std::string& docId);

}  // namespace Orvanta::Backend
