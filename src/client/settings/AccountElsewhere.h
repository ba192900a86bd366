#pragma once

#include "data/localization/LocalizationManager.h"
#include "tasks/Task.h"

namespace Orvanta {

// Whether the player has signed in with an account elsewhere, or linked it. If not, they have read why, or else that it has `failed`;
// who came back from the browser without it knows.
// The text `taken` says that it opens another player.
Task<bool> SignInOrExplain(
    Task<> signIn, LocalizationKey failed, std::string_view taken = "error_msg_already_connected");

}  // namespace Orvanta
