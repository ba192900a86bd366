#include "match/StartingOver.h"

#include "data/localization/LocalizationManager.h"
#include "foundations/DebugPrint.h"
#include "interfaces/Account.h"
#include "interfaces/Screens.h"
#include "match/GameManager.h"

namespace Orvanta {

// Returns true if the player may try again. If not, logs whether no life is left or the daily puzzle has
// expired. Also shows a message if no life is left.
static bool CanTryAgain(MatchType matchType) {
    switch (Account->ExpectedSpawnPermission(matchType)) {
        case SpawnPermission::PuzzleExpired:
            DebugPrint::LogWarning("StartOver", "Daily Puzzle is expired, need to sync new one");
            return false;
        case SpawnPermission::NoLifeLeft:
            DebugPrint::LogWarning("StartOver", "All {0} life is exhausted",
                matchType == MatchType::DailyPuzzle ? "Daily Puzzle" : "Challenge");
            Screens->Announce(LocalizationManager::Get("lives_none_left"));
            return false;
        default:
            return true;
    }
}

bool RequestRestart(std::function<void()> restart) {
    const MatchType matchType = GameManager::Room().MatchType;
    const bool costsLife = IsLifeUsingMatch(matchType);
    if (costsLife && !CanTryAgain(matchType)) return false;
    if (costsLife)  // ask first, because the button is easily pressed by mistake
        Screens->Ask(LocalizationManager::Get("restart_for_life"), std::move(restart));
    else
        restart();
    return true;
}

}  // namespace Orvanta
