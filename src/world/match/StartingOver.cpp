#include "match/StartingOver.h"

#include "data/localization/LocalizationManager.h"
#include "foundations/DebugPrint.h"
#include "interfaces/Account.h"
#include "interfaces/Screens.h"
#include "match/GameManager.h"

namespace Orvanta {

// Returns true if the player has a life for another try. Shows a message if none is left.
static bool HasLifeLeft(MatchType matchType) {
    switch (Account->HasLife(matchType)) {
        case LifeResult::Expired:
            DebugPrint::LogWarning("StartOver", "Daily Puzzle is expired, need to sync new one");
            return false;
        case LifeResult::NoneLeft:
            DebugPrint::LogWarning("StartOver", "All {0} life is exhausted",
                matchType == MatchType::DailyPuzzle ? "Daily Puzzle" : "Challenge");
            Screens->Announce(LocalizationManager::Get("lives_none_left"));
            return false;
        default:
            return true;
    }
}

bool StartOver(std::function<void()> restart) {
    const MatchType matchType = GameManager::Room().MatchType;
    if (!IsLifeUsingMatch(matchType)) {
        restart();
        return true;
    }
    if (!HasLifeLeft(matchType)) return false;
    // Ask first, because the button is easily pressed by mistake.
    Screens->Ask(LocalizationManager::Get("restart_for_life"), std::move(restart));
    return true;
}

}  // namespace Orvanta
