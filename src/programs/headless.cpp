// The game without a window: plays a match of bots as fast as it can, or serves one over the network.

#include <chrono>
#include <cstdio>

#include "Program.h"
#include "core/Clock.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "data/heroes/HeroData.h"
#include "loop/Frame.h"
#include "loop/Pace.h"
#include "match/launch/PlayMatch.h"
#include "tasks/Waits.h"

namespace Orvanta {

namespace {

// By real time, as others are in it.
void RunUntil(const Task<std::vector<InactivePlayer>>& match, int framesASecond) {
    const Task<> end = [](Task<std::vector<InactivePlayer>> awaited) -> Task<> {
        const Task<size_t> over = FirstOf(awaited);
        try {
            co_await over;
        } catch (...) {  // the result tells of it
        }
        AskToEnd();
    }(match);
    if (!end.Done()) RunUntilAskedToEnd(framesASecond);
}

void Print(const std::vector<InactivePlayer>& places) {
    int place = 0;
    for (const InactivePlayer& one : places)
        std::printf("%d  %-16s %-8s lives %d  ran %5.1f s\n", ++place, one.PlayerName.c_str(),
            DataManager::GetHero(one.HeroID)->FullName().c_str(), one.Life, one.AliveTime);
}

void Play(std::vector<std::string> arguments) {
    DataManager::Load();
    MatchChoice choice = MatchChoice::TakeFrom(arguments);
    if (!arguments.empty())
        throw std::runtime_error(
            Format("Not understood: {0}; ./play --headless {1}", arguments[0], MatchChoice::Options));
    choice.Autoplay = choice.IsServer = true;
    const bool isAlone = choice.HostPort == 0 && choice.Join.empty();
    if (isAlone) Time().Drive({});

    const auto started = std::chrono::steady_clock::now();
    const auto match = PlayMatch(choice);
    if (isAlone)
        while (!match.Done()) RunFrame(1. / 60);
    else  // a server tells of every second tick, and sleeps in between
        RunUntil(match, choice.HostPort ? 30 : 60);
    if (!match.Done()) return;  // somebody has ended the program
    Print(match.Result());
    const std::chrono::duration<double> passed = std::chrono::steady_clock::now() - started;
    std::printf("steps per second: %.0f\n", double(Time().FrameCount()) / passed.count());
}

}  // namespace

}  // namespace Orvanta

int main(int count, char** arguments) {
    return Orvanta::RunProgram(count, arguments, Orvanta::Play);
}
