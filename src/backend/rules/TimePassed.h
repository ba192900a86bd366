#pragma once

#include "definition/common.pb.h"
#include "store/Moment.h"

namespace Orvanta::Backend {

// What the time since the last call has brought: a new day with new missions, a new week, lives and tickets. Every
// time that the account names lies ahead afterwards: the client asks again when one has come.
void ApplyTimePassed(commons::UserState& state, Moment now);

}  // namespace Orvanta::Backend
