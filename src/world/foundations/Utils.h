#pragma once

#include <functional>
#include <string>

#include "tasks/Task.h"

namespace Orvanta {

struct Color;
enum class DedicatedServerLifecycle;

namespace Utils {

// --- failures that the player is told of

// Whether the task came to a good end. If it didn't, its error is logged and the player reads the message;
// `forced` drops those that still wait to be read.
//
//     if (!co_await Utils::PopupOnErrorAsync(SwitchTo(scene), "Failed to load")) co_return;
Task<bool> PopupOnErrorAsync(
    Task<> task, std::string message, std::function<void()> onClose = {}, bool forced = false);

// What the player reads when something has failed: this message, or that nothing can be saved. Then most things fail, and
// he is the one who can mend it.
std::string FailureText(std::string message);

// --- texts

// Addresses: one slash between all parts. Files on this machine have PathBelow, which lets nobody climb out.
std::string UrlCombine(std::initializer_list<std::string_view> parts);

// Digits to name a room by. Few of them can come up twice: whoever finds the room taken draws again.
std::string GenerateUniqueHashKey(int digits);

// As the list of versions that the servers let in has it.
std::string GetAppVersion();

// Whoever calls himself "<size=500>" shall not write over the screens of others.
std::string WithoutMarks(std::string_view name);

// "Runner#12" with its number in a colour, as texts on screens mark it.
std::string RunnerTagToRichText(std::string_view runnerTag, const Color& tagColor);

// --- servers

// Ends the program when whoever started it as a server knows how it went.
Task<> QuitAfterReporting(DedicatedServerLifecycle lifecycle);

}  // namespace Utils
}  // namespace Orvanta
