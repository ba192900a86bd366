#pragma once

#include "data/localization/LocalizationManager.h"
#include "tasks/Task.h"

namespace Orvanta {

// Waits for `signIn`, which signs the player in with an external account or links one. Returns whether that
// has succeeded. Otherwise a message tells the player why, except after a cancelled sign-in. It is the text
// `failed` if no other text fits, and the text `taken` if the external account belongs to another player.
Task<bool> SignInOrExplain(
    Task<> signIn, LocalizationKey failed, std::string_view taken = "error_msg_already_connected");

}  // namespace Orvanta
