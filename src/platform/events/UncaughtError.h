#pragma once

#include <string>
#include <string_view>

namespace Orvanta {

// Something has failed by an error that nobody caught, and the game goes on. Only words of the code: what the error says, and
// whose object it was, may name somebody.
struct UncaughtError {
    std::string Kind;    // the error's class: "out_of_range"
    std::string Failed;  // "OVCrown", "the task at PartyPlay.cpp:57"
};

// For the last `catch (...)`, around what others do: logs the error that is being handled, and posts the above.
void LogUncaught(std::string_view failed, std::string_view ofObject = {});

}  // namespace Orvanta
