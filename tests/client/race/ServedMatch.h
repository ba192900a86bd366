#pragma once

#include <cstdlib>
#include <string>

#include "core/Files.h"
#include "core/Text.h"
#include "dedicated/ServeMatch.h"

namespace Orvanta {

// For a backend whose matches the test itself holds: a program that only writes down how it has been started, and its number.
inline std::string WriteServerProgram(const std::string& folder) {
    const std::string program = folder + "/server";
    // Whoever reads the test's output would wait for all who could still write to it.
    constexpr const char* script =
        "#!/bin/sh\ncd '{0}'\necho $$ >process\nprintf %s \"$ORVANTA_SERVER_KEY\" >key\n"
        "printf '%s\\n' \"$@\" >new\nmv new arguments\nexec sleep 60 2>/dev/null\n";
    ReplaceFile(program, Format(script, folder), 0700);
    return program;
}
inline bool IsMatchWanted(const std::string& folder) {
    return FileExists(folder + "/arguments");
}
// In its place, by the current peer.
inline void ServeMatchOf(const std::string& folder) {
    setenv("ORVANTA_SERVER_KEY", ReadFile(folder + "/key").c_str(), 1);
    ServeMatch(Split(ReadFile(folder + "/arguments"), "\n", EmptyPieces::Drop));
    unsetenv("ORVANTA_SERVER_KEY");
}

}  // namespace Orvanta
