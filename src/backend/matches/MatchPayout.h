#pragma once

#include <string_view>
#include <vector>

#include "data/modes/MatchType.h"
#include "definition/common.pb.h"

// What a race with others brings those who took part.

namespace Orvanta::Backend {

// For a place, counted from 1: what stands in the entry is the player's afterwards.
commons::MatchResultEntry PayForPlace(commons::UserState& state, int place, const std::string& heroId);

// As which a participant of this rating counts for the others.
float CountedRating(std::string_view uid, float rating);
// By how much the rating changes of who was at this place in a match, best first. `matches` of theirs have been rated before.
float RatingChange(const std::vector<float>& ratings, size_t place, int matches);
// `matches` is how many have been rated, with this one.
void Rate(commons::UserState& state, float change, int matches);

}  // namespace Orvanta::Backend
