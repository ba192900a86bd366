#include "match/StartingOver.h"

#include "data/localization/LocalizationManager.h"
#include "foundations/DebugPrint.h"
#include "interfaces/Account.h"
#include "interfaces/Screens.h"
#include "match/GameManager.h"

namespace Orvanta {

static bool CanPayLife(MatchType match) {
    switch (Account->HasLife(match)) {
        case LifeResult::Expired:
            DebugPrint::LogWarning("StartOver", "Daily Puzzle is expired, need to sync new one");
            return false;
        case LifeResult::NoneLeft:
            DebugPrint::LogWarning("StartOver", "All {0} life is exhausted",
                match == MatchType::DailyPuzzle ? "Daily Puzzle" : "Challenge");
            Screens->Announce(LocalizationManager::Get("lives_none_left"));
            return false;
        default:
            return true;
    }
}

bool StartOver(std::function<void()> restart) {
    const MatchType match = GameManager::Room().MatchType;
    if (!IsLifeUsingMatch(match)) {
        restart();
        return true;
    }
    if (!CanPayLife(match)) return false;
    // Ask first, because the button is easily pressed by mistake.
    Screens->Ask(LocalizationManager::Get("restart_for_life"), std::move(restart));
    return true;
}

}  // namespace Orvanta
