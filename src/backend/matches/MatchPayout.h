#pragma once

#include <string_view>
#include <vector>

#include "data/modes/MatchType.h"
#include "definition/common.pb.h"

// The rewards and rating changes after a matched race.

namespace Orvanta::Backend {

// Gives the player the rewards for a place, counted from 1. Returns what was given.
commons::MatchResultEntry GrantPlaceRewards(commons::UserState& state, int place, const std::string& heroId);

// Returns the rating with which a participant enters RatingChange. The ratings of bots are clamped and
// lowered.
float EffectiveRating(std::string_view uid, float rating);
// Returns the rating change of the participant with the index `own` in `ratings`, which are sorted by the
// result, best first. `matches` is how many rated matches the participant had before.
float RatingChange(const std::vector<float>& ratings, size_t own, int matches);
// Changes the player's rating. `matches` is their number of rated matches, including this one.
void ApplyRatingChange(commons::UserState& state, float change, int matches);

}  // namespace Orvanta::Backend
