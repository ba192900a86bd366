#pragma once

#include <string>
#include <string_view>

namespace Orvanta {

// A program that crashes says nothing by itself. From now on its log says what has ended it, and the file which kind of crash it was,
// for the next start.
void LogCrashes(const std::string& file = {});

// What a library says whose log nobody reads. If it ends the program within a moment, that was why.
void RememberLibraryMessage(std::string_view text);

}  // namespace Orvanta
