#pragma once

#include "data/localization/LocalizationManager.h"
#include "tasks/Task.h"

namespace Orvanta {

Task<bool> SignInOrExplain(
    Task<> signIn, LocalizationKey failed, std::string_view taken = "error_msg_already_connected");

}  // namespace Orvanta
