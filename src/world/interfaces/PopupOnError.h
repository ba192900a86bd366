#pragma once

#include <functional>
#include <string>

#include "tasks/Task.h"

namespace Orvanta::Utils {

// Awaits a task and returns true if it succeeds. If it fails, logs its error, shows the message to the player
// and returns false. `onClose` is called when the player closes the message. `replacesOthers` discards the
// messages that the player hasn't closed yet.
//
//     if (!co_await Utils::PopupOnErrorAsync(SwitchTo(scene), "Failed to load")) co_return;
Task<bool> PopupOnErrorAsync(
    Task<> task, std::string message, std::function<void()> onClose = {}, bool replacesOthers = false);

// Returns the text to show to the player after a failure, normally `message`. If the game can't write to its
// data folder, this is the likely cause, so the text asks the player to correct that instead.
std::string FailureText(std::string message);

}  // namespace Orvanta::Utils
