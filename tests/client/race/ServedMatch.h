#pragma once

#include <cstdlib>
#include <string>

#include "core/Files.h"
#include "core/Text.h"
#include "dedicated/ServeMatch.h"

namespace Orvanta {

// Writes a program that a backend can start instead of a game server. The program only stores its arguments,
// key and process id in `folder`, and the test runs the match itself. Returns the program's path.
inline std::string WriteServerProgram(const std::string& folder) {
    const std::string program = folder + "/server";
    // The script closes stderr, or ctest would wait until the script has ended.
    constexpr const char* script =
        "#!/bin/sh\ncd '{0}'\necho $$ >process\nprintf %s \"$ORVANTA_SERVER_KEY\" >key\n"
        "printf '%s\\n' \"$@\" >new\nmv new arguments\nexec sleep 60 2>/dev/null\n";
    ReplaceFile(program, Format(script, folder), 0700);
    return program;
}
inline bool IsMatchWanted(const std::string& folder) {
    return FileExists(folder + "/arguments");
}
// Runs the match for which the backend started the program, in the current game instance.
inline void ServeMatchOf(const std::string& folder) {
    setenv("ORVANTA_SERVER_KEY", ReadFile(folder + "/key").c_str(), 1);
    ServeMatch(Split(ReadFile(folder + "/arguments"), "\n", EmptyPieces::Drop));
    unsetenv("ORVANTA_SERVER_KEY");
}

}  // namespace Orvanta
