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
        // If the program's options are invalid, the race fails at once. Result then throws the error.
        if (race.Failed()) race.Result();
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
    const Task<> races = PlayRepeatedly(choice);
    if (races.Failed()) races.Result();  // throws the error if the program's options are invalid
}

}  // namespace Orvanta
