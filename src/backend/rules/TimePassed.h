#pragma once

#include "definition/common.pb.h"
#include "store/Moment.h"

namespace Orvanta::Backend {

// Applies what the time since the last call has changed: a new day with new missions, a new week, more lives
// and tickets. Afterwards, all times at which something in the account expires or is refilled are in the
// future. Clients synchronise when one of them has passed.
void ApplyTimePassed(commons::UserState& state, Moment now);

}  // namespace Orvanta::Backend
