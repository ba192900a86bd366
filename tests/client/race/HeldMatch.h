#pragma once

#include <cstdlib>
#include <string>

#include "core/Files.h"
#include "core/Text.h"
#include "dedicated/ServeMatch.h"

// Races with others whose server is one more game of the test, so that they go as fast as it does.

namespace Orvanta {

// It only writes down how the backend has started it.
inline void WriteServerProgram(const std::string& folder) {
    ReplaceFile(folder + "/server",
        Format("#!/bin/sh\ncd '{0}'\nprintf %s \"$ORVANTA_SERVER_KEY\" >key\nprintf '%s\\n' \"$@\" >new\n"
               "mv new arguments\nexec sleep 20\n",
            folder),
        0700);
}
// In its place.
inline void ServeMatchOf(const std::string& folder) {
    setenv("ORVANTA_SERVER_KEY", ReadFile(folder + "/key").c_str(), 1);
    ServeMatch(Split(ReadFile(folder + "/arguments"), "\n", EmptyPieces::Drop));
    unsetenv("ORVANTA_SERVER_KEY");
}

}  // namespace Orvanta
