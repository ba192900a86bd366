// The game without a window: servers, tests of whole matches, measurements.

#include "Program.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "loop/Pace.h"
#include "match/quick/QuickMatch.h"

namespace Orvanta {

namespace {

constexpr int UsualPort = 7000;

void Serve(std::vector<std::string> arguments) {
    QuickMatchChoice choice = QuickMatchChoice::TakeFrom(arguments);
    if (!arguments.empty() || !choice.Join.empty())
        throw std::runtime_error("./play --headless takes only [--map NAME] [--host PORT]");
    if (choice.HostPort == 0) choice.HostPort = UsualPort;
    DataManager::Load();
    const QuickMatch match(choice, QuickMatch::As::Server);
    ConsoleLog(Format("{0} is open to runners: ./play --map '{0}' --join localhost:{1}; Ctrl+C ends it",
        choice.Map, match.Port()));
    RunUntilAskedToEnd();
}

}  // namespace

}  // namespace Orvanta

int main(int count, char** arguments) {
    return Orvanta::RunProgram(count, arguments, Orvanta::Serve);
}
