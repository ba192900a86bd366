#pragma once

#include "definition/common.pb.h"
#include "store/Moment.h"

// The sponsorship of a player's room. How fast it makes progress depends on the room's performance, to which
// all runners who live there contribute.

namespace Orvanta::Backend {

constexpr int NoSponsorship = 0;  // the id of the sponsorship if a room has none

double SponsorshipProgress(const commons::Room& room, Moment now);
// Changes how fast the sponsorship makes progress from now on. The progress so far stays.
void SetPerformance(commons::Room& room, float performance, Moment now);
// Updates the room's performance, because its runners may have been upgraded.
void UpdatePerformance(commons::UserState& state, Moment now);

}  // namespace Orvanta::Backend
