#pragma once

#include <string>
#include <string_view>

namespace Orvanta {

// From now on, a crash writes the description of its signal ("Segmentation fault") to standard error, and to
// `file` if one is given, where the next start can read it.
void LogCrashes(const std::string& file = {});

// Remembers the latest log message of a library that isn't logged otherwise. A crash within about a second
// writes the message to standard error too, since it is probably the reason.
void RememberLibraryMessage(std::string_view text);

}  // namespace Orvanta
