#pragma once

#include <string>
#include <string_view>

namespace Orvanta {

// An event that reports an exception after which the game keeps running. It is sent to the analytics service,
// so it contains neither the exception's text nor the name of the object: these could identify a player.
struct UncaughtError {
    std::string Kind;    // the exception's class: "out_of_range"
    std::string Failed;  // "OVCrown", "the task at PartyPlay.cpp:57"
};

// Logs the current exception and posts an UncaughtError. Call it in a `catch (...)` around code that may
// throw anything, such as components and callbacks. `failed` names the code that threw the exception, such as
// "a callback". If this code belongs to an object, `objectName` is the name of that object.
void LogUncaught(std::string_view failed, std::string_view objectName = {});

}  // namespace Orvanta
