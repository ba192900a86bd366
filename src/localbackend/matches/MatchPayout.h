#pragma once

#include <vector>

#include "definition/common.pb.h"
#include "match/MatchType.h"

// What a race with others brings those who took part.

namespace Orvanta::Backend {

// For a place, counted from 1: what stands in the entry is the player's afterwards.
commons::MatchResultEntry PayForPlace(commons::UserState& state, int place, const std::string& heroId);

// By how much a rating changes that was at this place in a match, best first.
float RatingChange(const std::vector<float>& ratings, size_t place, bool ranked);
// `matches` is how many have been rated, with this one.
void Rate(commons::UserState& state, float change, int matches);

}  // namespace Orvanta::Backend
