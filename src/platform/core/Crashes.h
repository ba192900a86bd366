#pragma once

#include <string>
#include <string_view>

namespace Orvanta {

// After this call, a crash writes the description of its signal ("Segmentation fault") to standard error. If
// `file` isn't empty, a crash also writes the description to that file, so that the program can read it when
// it is started again.
void LogCrashes(const std::string& file = {});

// For libraries whose messages are normally dropped: remembers the latest message. If the program crashes
// within about a second, the crash also writes this message to standard error, since it probably says why.
void RememberLibraryMessage(std::string_view text);

}  // namespace Orvanta
