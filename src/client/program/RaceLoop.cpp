#include "program/RaceLoop.h"

#include "core/Log.h"
#include "interfaces/Screens.h"
#include "loop/MainLoop.h"
#include "match/launch/GameLauncher.h"
#include "race/PlayRace.h"

namespace Orvanta {

// Plays one race after the other. Only the first race can have other players. They may leave after it, so the
// player continues alone. If a race can't begin, shows the reason and quits the game.
static Task<> PlayRepeatedly(MatchChoice choice) {
    for (;;) {
        const Task<> race = PlayRace(choice);
        if (race.Failed()) race.Result();  // throws the error at once if the program's options are invalid
        try {
            co_await race;
        } catch (...) {
            LogCurrentException("Can't start the race");
            constexpr bool forced = true;
            Screens->Announce(GameLauncher::Instance().JoinError(), RequestQuit, forced);
            co_return;
        }
        // The next race has no other players.
        choice.HostPort = 0;
        choice.Join.clear();
    }
}

RaceLoop::RaceLoop(Task<> (&play)()) {
    *PassesThroughLobby = true;
    play();
}

RaceLoop::RaceLoop(const MatchChoice& choice) {
    *PassesThroughLobby = true;
    // Throws if the program's options are invalid.
    if (const Task<> first = PlayRepeatedly(choice); first.Failed()) first.Result();
}

}  // namespace Orvanta
