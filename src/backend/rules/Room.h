#pragma once

#include "definition/common.pb.h"
#include "store/Moment.h"

// The sponsorship of a player's room. Its progress depends on the performance of the runners who live there.

namespace Orvanta::Backend {

double SponsorshipProgress(const commons::Room& room, Moment now);
// Changes the room's performance from now on. The progress so far stays.
void SetPerformance(commons::Room& room, float performance, Moment now);
// Updates the performance, because runners in the room may have been upgraded.
void UpdatePerformance(commons::UserState& state, Moment now);

}  // namespace Orvanta::Backend
