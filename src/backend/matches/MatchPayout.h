#pragma once

#include <string_view>
#include <vector>

#include "data/modes/MatchType.h"
#include "definition/common.pb.h"

// The rewards and rating changes after a matched race, which is one that the backend has arranged.

namespace Orvanta::Backend {

// Gives the player the rewards for a place in a race, counted from 1. Returns what was given.
commons::MatchResultEntry GrantPlaceRewards(commons::UserState& state, int place, const std::string& heroId);

// Returns the rating that RatingChange uses for a participant. That of a bot is adjusted: see RatingConsts.
float EffectiveRating(std::string_view uid, float rating);
// Returns by how much the rating of the participant at `index` changes. `ratings` has the ratings of all
// participants, the winner's first. New players have larger changes.
float RatingChange(const std::vector<float>& ratings, size_t index, int previousRatedMatches);
// Changes the player's rating after a match. Players are ranked only after their first few rated matches.
void ApplyRatingChange(commons::UserState& state, float change, int ratedMatchesWithThisOne);

}  // namespace Orvanta::Backend
