#include "program/RaceLoop.h"

#include "core/Log.h"
#include "data/localization/LocalizationManager.h"
#include "interfaces/Screens.h"
#include "loop/MainLoop.h"
#include "match/launch/GameLauncher.h"
#include "race/PlayRace.h"

namespace Orvanta {

// Plays one race after the other. Other players can only take part in the first race. After it, the player
// continues without them. If a race can't begin, shows the reason and quits the game.
static Task<> PlayRepeatedly(MatchChoice choice) {
    for (;;) {
        const Task<> race = PlayRace(choice);
        // If PlayRace fails at once, the program's options are invalid, for example because there is no such
        // map. This error ends the program. Later errors are shown to the player instead.
        race.ThrowIfFailed();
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
    }
}

RaceLoop::RaceLoop(Task<> (&play)()) {
    *IsLobbySkipped = true;
    play();
}

RaceLoop::RaceLoop(const MatchChoice& choice) {
    *IsLobbySkipped = true;
    PlayRepeatedly(choice).ThrowIfFailed();
}

}  // namespace Orvanta
