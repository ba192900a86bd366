#pragma once

#include "definition/common.pb.h"
#include "store/Moment.h"

// What the runners in an account's room do for who pays for it.

namespace Orvanta::Backend {

double ProgressOf(const commons::Room& room, Moment now);
// From now on. What they have done so far counts as it was.
void Perform(commons::Room& room, float performance, Moment now);
// Those who live there may be better than when they moved in.
void FollowRunners(commons::UserState& state, Moment now);

}  // namespace Orvanta::Backend
