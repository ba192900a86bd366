/*
 * Picks a localized tip by a random number, so the same tip can come up twice in a row.
 */
#include "lobby/matchmaking/MatchmakingTipUI.h"

#include <algorithm>

#include "core/Random.h"
#include "core/Text.h"
#include "data/constants/GameConfigData.h"
#include "data/localization/LocalizationManager.h"

namespace Orvanta {

REGISTER_COMPONENT(MatchmakingTipUI)

std::string MatchmakingTipUI::GetRandomTip() {
    // At least 1, so that a configured amount of 0 still leaves tip 1 to pick.
    const int tipCount = std::max(1, DataManager::GameConfig->MatchTipAmount);
    const int tipNumber = LocalRandom().Int(1, tipCount + 1);  // the upper limit is excluded
    return LocalizationManager::Get(Format("match_making_random_tips_{0:D3}", tipNumber));
}

}  // namespace Orvanta
