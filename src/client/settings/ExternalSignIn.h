#pragma once

#include "data/localization/LocalizationManager.h"
#include "tasks/Task.h"

namespace Orvanta {

// Waits for `signIn`, which signs the player in with an external account, or links such an account. Returns
// whether that has succeeded. If it has failed, shows a message with the reason. A cancelled sign-in needs no
// message.
//
// `takenKey` is the text for an external account that belongs to another player. `failedKey` is the text for
// unknown errors.
Task<bool> SignInOrExplain(
    Task<> signIn, LocalizationKey failedKey, std::string_view takenKey = "error_msg_already_connected");

}  // namespace Orvanta
