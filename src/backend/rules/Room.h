#pragma once

#include "definition/common.pb.h"
#include "store/Moment.h"

// A sponsorship of a player's room grants rewards when it is complete. How fast it progresses depends on the
// room's performance, to which all runners who live there contribute.

namespace Orvanta::Backend {

constexpr int NoSponsorship = 0;  // the id of the sponsorship if a room has none

double SponsorshipProgress(const commons::Room& room, Moment now);
// Sets the room's performance, which determines how fast the sponsorship progresses from now on. Keeps the
// progress so far.
void SetPerformance(commons::Room& room, float performance, Moment now);
// Calculates the room's performance from the current levels of its runners.
void UpdatePerformance(commons::UserState& state, Moment now);

}  // namespace Orvanta::Backend
