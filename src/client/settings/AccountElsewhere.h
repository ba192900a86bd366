#pragma once

#include "data/localization/LocalizationManager.h"
#include "tasks/Task.h"

namespace Orvanta {

// Whether the player has signed in with an account elsewhere, or linked it. If not, they have read why, or else that it has `failed`;
// who came back from the browser without it knows.
Task<bool> OrSayWhyNot(Task<> signIn, LocalizationKey failed);

}  // namespace Orvanta
