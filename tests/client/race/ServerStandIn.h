#pragma once

#include <cstdlib>
#include <string>

#include "core/Files.h"
#include "core/Text.h"
#include "dedicated/ServeMatch.h"

// A game server whose match the test holds itself, in its own process.

namespace Orvanta {

// What the backend starts. It only writes down how, and its number.
inline void WriteServerProgram(const std::string& folder) {
    ReplaceFile(folder + "/server",
        Format("#!/bin/sh\ncd '{0}'\necho $$ >process\nprintf %s \"$ORVANTA_SERVER_KEY\" >key\n"
               "printf '%s\\n' \"$@\" >new\nmv new arguments\nexec sleep 60\n",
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
