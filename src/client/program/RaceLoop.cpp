#include "program/RaceLoop.h"

#include "core/Log.h"
#include "interfaces/Screens.h"
#include "loop/MainLoop.h"
#include "match/launch/GameLauncher.h"
#include "race/PlayRace.h"

namespace Orvanta {

// Plays one race after the other. Only the first one can be hosted or joined: the others may have left after
// it, so the player continues alone. If a race can't begin, shows why and quits the game.
static Task<> PlayOn(MatchChoice choice) {
    for (;;) {
        const Task<> race = PlayRace(choice);
        if (race.Failed()) race.Result();  // throws immediately if the program's options are invalid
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
    // Throws if the program's options are invalid.
    if (const Task<> first = PlayOn(choice); first.Failed()) first.Result();
}

}  // namespace Orvanta
