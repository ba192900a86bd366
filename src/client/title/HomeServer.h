#pragma once

#include "tasks/Task.h"

namespace Orvanta {

// Whether the player goes to the backend that somebody runs at home. They are asked the first time, and whenever it shows another
// certificate than before. Where there is no such backend, it's always yes.
Task<bool> ConfirmHomeServer();

}  // namespace Orvanta
