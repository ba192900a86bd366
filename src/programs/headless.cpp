// The game without a window. The backend uses it as the game server for matches. Started by hand, it plays a
// match of bots as fast as possible, or hosts one for players on the network.

#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <cstdio>
#include <cstdlib>

#include "Program.h"
#include "content/CheckContent.h"
#include "core/Clock.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "data/heroes/HeroData.h"
#include "dedicated/OrchestratorServiceClient.h"
#include "dedicated/ServeMatch.h"
#include "level/storage/FolderMapStore.h"
#include "loop/Frame.h"
#include "loop/MainLoop.h"
#include "match/launch/PlayMatch.h"
#include "storage/DataFolder.h"
#include "tasks/Waits.h"

namespace Orvanta {

namespace {

const std::string usage = Format(R"(./play --headless [OPTIONS]

Plays a match of bots as fast as it can, and prints the places.

{0}  --check              only prints the problems of the content in ORVANTA_CONTENT
  --check --open       also prints which of its models other players wouldn't see

To run the races of a backend on another machine, use the command that orvanta-backend --open prints.
)",
    MatchChoice::Options);

// Runs frames in real time until the match is over, because other players take part.
void RunUntil(const Task<std::vector<InactivePlayer>>& match) {
    const Task<> end = [](Task<std::vector<InactivePlayer>> awaited) -> Task<> {
        const Task<size_t> over = FirstOf(awaited);
        try {
            co_await over;
        } catch (...) {  // the caller gets the error from the match's Result
        }
        RequestQuit();
    }(match);
    if (!end.Done()) RunUntilQuit();
}

void Print(const std::vector<InactivePlayer>& places) {
    int place = 0;
    for (const InactivePlayer& one : places)
        std::printf("%d  %-16s %-8s lives %d  ran %5.1f s\n", ++place, one.PlayerName.c_str(),
            DataManager::GetHero(one.HeroID)->FullName().c_str(), one.Life, one.AliveTime);
}

Task<> ServeAndEnd(std::vector<std::string> arguments) {
    const Task<DedicatedServerLifecycle> served = ServeMatch(arguments);
    const DedicatedServerLifecycle end = co_await served;
    const Task<> quit = QuitAfterReporting(end);
    co_await quit;
}

Task<> EndWhenDeserted() {
    const Task<> deserted = OrchestratorServiceClient::Instance().UntilAbandoned();
    co_await deserted;
    RequestQuit();
}

// Ends the program with SIGALRM if the match hangs, because the backend may not run any more to end it.
Task<> EndIfItHangs() {
    constexpr unsigned timeout = 40 * 60;  // seconds
    do {
        alarm(timeout);
        co_await UnscaledDelay(10);
    } while (!OrchestratorServiceClient::Instance().HasMatch());
}

// A game server that waits for matches of a backend runs each in a new process, so that a failed match
// doesn't affect the next. Returns only in these child processes.
void StandBy() {
    // In seconds. Prevents constant restarts if each process ends at once, for example because the backend
    // rejects it.
    constexpr unsigned pause = 2;
    for (;;) {
        const pid_t server = fork();
        if (server < 0) throw std::runtime_error("can't start another process");
        if (server == 0) {
            prctl(PR_SET_PDEATHSIG, SIGTERM);
            return;
        }
        int status = 0;
        waitpid(server, &status, 0);
        // The process couldn't start its match, for example because of a wrong option, and the next one would
        // fail too.
        if (WIFEXITED(status) && WEXITSTATUS(status)) std::exit(WEXITSTATUS(status));
        sleep(pause);
    }
}

// Runs one match for a backend.
void Serve(const std::vector<std::string>& arguments) {
    const Task<> watchdog = EndIfItHangs();
    FolderMapStore maps(DataFolder() + "/../maps");  // those that players have built, in the backend's folder
    MapStore.Plug(maps);
    const Task<> served = ServeAndEnd(arguments);
    if (served.Failed()) served.Result();
    const Task<> deserted = EndWhenDeserted();
    RunUntilQuit();
}

// Prints the problems of the content, one per line, and nothing else.
void PrintContentProblems(bool isOpenToOthers) {
    ReplaceConsoleLog([](LogLevel, std::string_view) {});
    try {
        DataManager::Load();
        RequireRightContent(isOpenToOthers);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        throw;  // so that the exit code is 1
    }
}

void Play(std::vector<std::string> arguments) {
    constexpr bool isOpenToOthers = true;
    if (arguments == std::vector<std::string>{"--check"}) return PrintContentProblems(!isOpenToOthers);
    if (arguments == std::vector<std::string>{"--check", "--open"})
        return PrintContentProblems(isOpenToOthers);
    const bool isServer = IsDedicatedServer(arguments);
    if (isServer && OrchestratorServiceClient::IsStandingBy()) StandBy();
    DataManager::Load();
    if (isServer) return Serve(arguments);
    MatchChoice choice = MatchChoice::TakeOptions(arguments);
    if (!arguments.empty())
        throw std::runtime_error(
            Format("Not understood: {0}; ./play --headless --help has all options", arguments[0]));
    choice.Autoplay = choice.IsServer = true;
    const bool isAlone = choice.HostPort == 0 && choice.Join.empty();
    if (isAlone) Time().Drive({});

    const auto started = std::chrono::steady_clock::now();
    const auto match = PlayMatch(choice);
    if (isAlone)
        while (!match.Done()) RunFrame(1. / 60);
    else
        RunUntil(match);
    if (!match.Done()) return;  // the program was asked to end
    Print(match.Result());
    const std::chrono::duration<double> passed = std::chrono::steady_clock::now() - started;
    std::printf("steps per second: %.0f\n", double(Time().FrameCount()) / passed.count());
}

}  // namespace

}  // namespace Orvanta

int main(int count, char** arguments) {
    return Orvanta::RunProgram(count, arguments, Orvanta::usage, Orvanta::Play);
}
