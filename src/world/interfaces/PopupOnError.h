#pragma once

#include <functional>
#include <string>

#include "tasks/Task.h"

// Failures that the player is told of.

namespace Orvanta::Utils {

// Whether the task came to a good end. If it didn't, its error is logged and the player reads the message;
// `forced` drops those that still wait to be read.
//
//     if (!co_await Utils::PopupOnErrorAsync(SwitchTo(scene), "Failed to load")) co_return;
Task<bool> PopupOnErrorAsync(
    Task<> task, std::string message, std::function<void()> onClose = {}, bool forced = false);

// What the player reads when something has failed: this message, or that nothing can be saved. Then most things fail, and
// the player is the one who can mend it.
std::string FailureText(std::string message);

}  // namespace Orvanta::Utils
