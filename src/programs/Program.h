#pragma once

#include <algorithm>
#include <cstdio>
#include <string>
#include <string_view>
#include <vector>

#include "core/Crashes.h"
#include "core/GameInstance.h"
#include "core/Log.h"
#include "foundations/DebugPrint.h"
#include "foundations/Utils.h"
#include "storage/DataFolder.h"

namespace Orvanta {

// The main function of the game and of the game server. Prints `usage` if an argument asks for help, else
// calls `play` in a new GameInstance. Returns the exit code: 1 if `play` has thrown.
inline int RunProgram(
    int count, char** arguments, const std::string& usage, void (*play)(std::vector<std::string> arguments)) {
    const auto asksForHelp = [](std::string_view argument) {
        return argument == "--help" || argument == "-h";
    };
    if (std::any_of(arguments + 1, arguments + count, asksForHelp)) {
        std::fputs(usage.c_str(), stdout);
        return 0;
    }
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    LogCrashes(DataFolder() + "/last_crash");
    try {
        constexpr bool isForced = false;
        DebugPrint::Instance().Init(isForced);
        DebugPrint::LogWarning("Program", "Started with version {0}", Utils::GetBuildSignature());
        play({arguments + 1, arguments + count});
    } catch (...) {
        LogCurrentException("The program has failed");
        return 1;
    }
    return 0;
}

}  // namespace Orvanta
