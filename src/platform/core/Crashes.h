#pragma once

#include <string>
#include <string_view>

namespace Orvanta {

// After this call, a crash writes the description of its signal ("Segmentation fault") to standard error. If
// `file` isn't empty, a crash also writes the description to that file, so that the program can read it when
// it is started again.
void LogCrashes(const std::string& file = {});

// Remembers the latest log message of a library whose messages aren't logged. If the program crashes within
// about a second, the message is written to standard error too, since it is probably the reason.
void RememberLibraryMessage(std::string_view text);

}  // namespace Orvanta
