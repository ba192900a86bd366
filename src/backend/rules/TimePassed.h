#pragma once

#include "definition/common.pb.h"
#include "store/Moment.h"

namespace Orvanta::Backend {

// Applies what the time since the last call has changed: a new day with new missions, a new week, more lives
// and tickets. Also adapts the account to updates of the game, which may have added or removed runners, items
// and missions.
//
// Clients synchronise when the time has come at which something in the account expires or is refilled. So all
// these times must be in the future afterwards, or clients would synchronise again and again.
void ApplyTimePassed(commons::UserState& state, Moment now);

}  // namespace Orvanta::Backend
