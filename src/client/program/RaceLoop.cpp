#include "program/RaceLoop.h"

#include "core/Log.h"
#include "interfaces/Screens.h"
#include "loop/MainLoop.h"
#include "match/launch/GameLauncher.h"
#include "race/PlayRace.h"

namespace Orvanta {

// After a race with others the player goes on alone; the others may not stay. When one can't begin, there is nothing left to
// do but to say so and to end.
static Task<> PlayOn(MatchChoice choice) {
    for (;;) {
        const Task<> race = PlayRace(choice);
        if (race.Failed()) race.Result();  // what was asked for makes no sense, and the program says why
        try {
            co_await race;
        } catch (...) {
            LogCurrentException("The race can't begin");
            Screens->Announce(GameLauncher::Instance().JoinError(), RequestQuit, true);
            co_return;
        }
        choice.HostPort = 0;
        choice.Join.clear();
    }
}

RaceLoop::RaceLoop(Task<> (&instead)()) {
    *PassesThroughLobby = true;
    instead();
}

RaceLoop::RaceLoop(const MatchChoice& choice) {
    *PassesThroughLobby = true;
    if (const Task<> first = PlayOn(choice); first.Failed()) first.Result();  // it can't even begin
}

}  // namespace Orvanta
