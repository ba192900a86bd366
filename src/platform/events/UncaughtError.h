#pragma once

#include <string>
#include <string_view>

namespace Orvanta {

// An event that reports an exception after which the game keeps running. It is sent to the analytics service,
// so it only has names from the code: the exception's text and the name of the object could identify a
// player.
struct UncaughtError {
    std::string Kind;    // the exception's class: "out_of_range"
    std::string Failed;  // "OVCrown", "the task at PartyPlay.cpp:57"
};

// Logs the current exception and posts an UncaughtError. For a `catch (...)` around code that may throw
// anything, such as components and callbacks. `failed` says what has thrown the exception: "a callback". If
// it belongs to an object, `objectName` is the name of that object.
void LogUncaught(std::string_view failed, std::string_view objectName = {});

}  // namespace Orvanta
