#pragma once

#include <string_view>

#include "tasks/Task.h"

namespace Orvanta {

// Waits for `signIn`, which signs the player in with an external account, or links such an account. Returns
// whether that has succeeded. If it has failed, shows a message with the reason. A cancelled sign-in needs no
// message.
//
// `unknownErrorKey` is the key of the text for unknown errors, and `alreadyLinkedKey` that for an external
// account that belongs to another player.
Task<bool> SignInOrExplain(Task<> signIn, std::string_view unknownErrorKey,
    std::string_view alreadyLinkedKey = "error_msg_already_connected");

}  // namespace Orvanta
