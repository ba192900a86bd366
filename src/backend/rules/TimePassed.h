#pragma once

#include "definition/common.pb.h"
#include "store/Moment.h"

namespace Orvanta::Backend {

// Applies what the time since the last call has changed: a new day with new missions, a new week, more lives
// and tickets. Afterwards, all times at which something in the account expires or is refilled are in the
// future. Otherwise, clients would synchronise again and again, because they do so when such a time has
// passed.
void ApplyTimePassed(commons::UserState& state, Moment now);

}  // namespace Orvanta::Backend
