#pragma once

#include <string_view>
#include <vector>

#include "data/modes/MatchType.h"
#include "definition/common.pb.h"

// The rewards and rating changes after a matched race.

namespace Orvanta::Backend {

// Gives the player the rewards for a place in a race, counted from 1. Returns what was given.
commons::MatchResultEntry GrantPlaceRewards(commons::UserState& state, int place, const std::string& heroId);

// Returns the rating that RatingChange uses for a participant. For bots, it is clamped and lowered.
float EffectiveRating(std::string_view uid, float rating);
// Returns by how much the rating of the participant at `index` changes. `ratings` has the ratings of all
// participants, the winner's first. `ratedMatches` is how many rated matches the participant had before.
float RatingChange(const std::vector<float>& ratings, size_t index, int ratedMatches);
// Changes the player's rating. `ratedMatches` is how many rated matches the player has had, including this
// one. The first few are needed before the player is ranked.
void ApplyRatingChange(commons::UserState& state, float change, int ratedMatches);

}  // namespace Orvanta::Backend
