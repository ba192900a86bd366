// The game without a window. The backend uses this program as the game server for matches. If a developer
// starts the program, it plays a match of bots as fast as possible, or hosts a match for players on the
// network.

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

using MatchTask = Task<std::vector<InactivePlayer>>;  // its result lists the runners, the winner first

Task<> QuitWhenOver(MatchTask match) {
    const Task<size_t> end = FirstOf(match);
    try {
        co_await end;
    } catch (...) {  // the caller of RunInRealTime gets the error from the match's Result
    }
    RequestQuit();
}

// Runs frames in real time until the match is over, because other players take part.
void RunInRealTime(const MatchTask& match) {
    const Task<> quit = QuitWhenOver(match);
    if (!quit.Done()) RunUntilQuit();
}

void PrintRanking(const std::vector<InactivePlayer>& runners) {
    int place = 0;
    for (const InactivePlayer& runner : runners) {
        ++place;
        std::printf("%d  %-16s %-8s lives %d  ran %5.1f s\n", place, runner.PlayerName.c_str(),
            DataManager::GetHero(runner.HeroID)->FullName().c_str(), runner.Life, runner.AliveTime);
    }
}

Task<> ServeMatchAndQuit(std::vector<std::string> arguments) {
    const Task<DedicatedServerLifecycle> match = ServeMatch(arguments);
    const DedicatedServerLifecycle lifecycle = co_await match;
    const Task<> quit = QuitAfterReporting(lifecycle);
    co_await quit;
}

Task<> QuitWhenAbandoned() {
    const Task<> abandoned = OrchestratorServiceClient::Instance().UntilAbandoned();
    co_await abandoned;
    RequestQuit();
}

// Ends the program with SIGALRM if the match hangs. The backend can't always do that, because it may not run
// any more. The timeout begins when the server has got a match.
Task<> EndHangingMatch() {
    constexpr unsigned timeout = 40 * 60;  // seconds
    constexpr double checkInterval = 10;   // seconds
    do {
        alarm(timeout);  // replaces the previous alarm
        co_await UnscaledDelay(checkInterval);
    } while (!OrchestratorServiceClient::Instance().HasMatch());
}

// A game server that waits for matches of a backend runs each in a new process, so that a failed match
// doesn't affect the next. Returns only in these child processes.
void StandBy() {
    // Prevents constant restarts if each process ends at once, for example because the backend rejects the
    // process.
    constexpr unsigned pause = 2;  // seconds
    for (;;) {
        const pid_t server = fork();
        if (server < 0) throw std::runtime_error("can't start another process");
        if (server == 0) {
            prctl(PR_SET_PDEATHSIG, SIGTERM);  // ends the child process together with this one
            return;
        }
        int status = 0;
        waitpid(server, &status, 0);
        // With an exit code, the process couldn't start its match, for example because of a wrong option. The
        // next process would fail too.
        const int exitCode = WIFEXITED(status) ? WEXITSTATUS(status) : 0;
        if (exitCode != 0) std::exit(exitCode);
        sleep(pause);
    }
}

// Runs one match for a backend.
void Serve(const std::vector<std::string>& arguments) {
    const Task<> watchdog = EndHangingMatch();
    FolderMapStore playerMaps(DataFolder() + "/../maps");  // the backend stores the maps of players there
    MapStore.Plug(playerMaps);
    const Task<> match = ServeMatchAndQuit(arguments);
    match.ThrowIfFailed();  // for example if an option is invalid
    const Task<> abandoned = QuitWhenAbandoned();
    RunUntilQuit();
}

// Prints the problems of the content, one per line, and nothing else.
void PrintContentProblems(bool isOpenToOthers) {
    ReplaceConsoleLog([](LogLevel, std::string_view) {});
    try {
        DataManager::Load();
        RequireValidContent(isOpenToOthers);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        throw;  // so that the exit code is 1
    }
}

// Plays a match of bots as fast as possible. If the options let other players take part, plays it in real
// time.
void PlayBotMatch(MatchChoice choice) {
    choice.Autoplay = true;
    choice.IsServer = true;
    const bool hasOtherPeers = choice.HostPort != 0 || !choice.Join.empty();
    if (!hasOtherPeers) Time().Drive({});  // the game's time then depends only on the frames

    const auto startTime = std::chrono::steady_clock::now();
    const MatchTask match = PlayMatch(choice);
    if (hasOtherPeers) {
        RunInRealTime(match);
    } else {
        constexpr double frameSeconds = 1. / 60;
        while (!match.Done()) RunFrame(frameSeconds);
    }
    if (!match.Done()) return;  // the program was asked to quit
    PrintRanking(match.Result());
    const std::chrono::duration<double> duration = std::chrono::steady_clock::now() - startTime;
    std::printf("steps per second: %.0f\n", double(Time().FrameCount()) / duration.count());
}

void Play(std::vector<std::string> arguments) {
    const std::vector<std::string> check{"--check"}, checkForOthers{"--check", "--open"};
    if (arguments == check) return PrintContentProblems(/*isOpenToOthers=*/false);
    if (arguments == checkForOthers) return PrintContentProblems(/*isOpenToOthers=*/true);
    const bool isServer = IsDedicatedServer(arguments);
    if (isServer && !OrchestratorServiceClient::WasStartedByBackend())
        StandBy();  // returns in a process for each match
    DataManager::Load();
    if (isServer) return Serve(arguments);
    const MatchChoice choice = MatchChoice::TakeOptions(arguments);
    if (!arguments.empty())
        throw std::runtime_error(
            Format("Not understood: {0}; ./play --headless --help has all options", arguments[0]));
    PlayBotMatch(choice);
}

}  // namespace

}  // namespace Orvanta

int main(int count, char** arguments) {
    return Orvanta::RunProgram(count, arguments, Orvanta::usage, Orvanta::Play);
}
