#pragma once

#include <concepts>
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
// he is the one who can mend it.
std::string FailureText(std::string message);

namespace detail {
template <class Action>
Task<> Begin(Action action) {
    if constexpr (std::is_void_v<std::invoke_result_t<Action&>>) {
        action();
        co_return;
    } else {
        const auto task = action();
        co_await task;
    }
}
}  // namespace detail

// The same for what a button does, be it done at once or a task:
//
//     _btnSelect.OnClick(Utils::PopupOnError([this] { return Select(); }, "Failed to select runner"));
template <std::invocable Action>
std::function<void()> PopupOnError(
    Action action, std::string message, std::function<void()> onClose = {}, bool forced = false) {
    return [=] { PopupOnErrorAsync(detail::Begin(action), message, onClose, forced); };
}

}  // namespace Orvanta::Utils
