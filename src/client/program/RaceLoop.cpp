#include "program/RaceLoop.h"

#include "core/Log.h"
#include "data/localization/LocalizationManager.h"
#include "interfaces/Screens.h"
#include "loop/MainLoop.h"
#include "match/launch/GameLauncher.h"
#include "race/PlayRace.h"

namespace Orvanta {

// Plays one race after the other. `race` is the first one, which has already been started. Other players can
// only take part in the first race. If a race can't begin, shows the reason and quits the game.
static Task<> PlayRepeatedly(Task<> race, MatchChoice choice) {
    for (;;) {
        try {
            co_await race;
        } catch (...) {
            LogCurrentException("Can't start the race");
            const bool hasTriedToJoin = !choice.Join.empty();
            const std::string reason = hasTriedToJoin ? GameLauncher::Instance().JoinError()
                                                      : LocalizationManager::Get("error_start_race");
            constexpr bool replacesOtherMessages = true;
            Screens->Announce(reason, RequestQuit, replacesOtherMessages);
            co_return;
        }
        // The next race has no other players.
        choice.HostPort = 0;
        choice.Join.clear();
        race = PlayRace(choice);
    }
}

RaceLoop::RaceLoop(Task<> (&play)()) {
    *IsLobbySkipped = true;
    play();
}

RaceLoop::RaceLoop(const MatchChoice& choice) {
    *IsLobbySkipped = true;
    const Task<> firstRace = PlayRace(choice);
    firstRace.ThrowIfFailed();  // the program's options may be invalid, for example the name of the map
    PlayRepeatedly(firstRace, choice);
}

}  // namespace Orvanta
