/*
 * Holds the common frame of the balance programs: a game instance with loaded data, errors turned
 * into an exit code, and the count of matches in the options.
 */
#include "Program.h"

#include <cstdio>
#include <exception>

#include "core/Clock.h"
#include "core/Log.h"
#include "data/DataManager.h"
#include "foundations/DebugPrint.h"

using namespace Orvanta;

// The members have already entered the scope of the new instance when this body runs, so the setup
// applies to that instance.
FreshGame::FreshGame() {
    DebugPrint::Instance().Init(false);
    DataManager::Load();
    Time().Drive({});
}

int RunProgram(int count, char** arguments, void (*run)(std::vector<std::string> options)) {
    try {
        GameInstance instance;
        const GameInstance::Scope scope(instance);
        DataManager::Load();
        ReplaceConsoleLog([](auto...) {});  // the logs of thousands of matches would hide the report
        run({arguments + 1, arguments + count});
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}

int ExtractCount(std::vector<std::string>& options, int defaultCount) {
    // An option such as "--items" in first place means that no count was given, and the list stays
    // unchanged.
    if (options.empty() || options[0].starts_with("--")) return defaultCount;
    const int count = std::stoi(options[0]);
    options.erase(options.begin());
    return count;
}
