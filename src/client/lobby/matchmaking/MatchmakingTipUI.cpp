#include "lobby/matchmaking/MatchmakingTipUI.h"

#include <algorithm>

#include "core/Random.h"
#include "core/Text.h"
#include "data/constants/GameConfigData.h"
#include "data/localization/LocalizationManager.h"

namespace Orvanta {

REGISTER_COMPONENT(MatchmakingTipUI)

std::string MatchmakingTipUI::GetRandomTip() {
    const int last = std::max(1, DataManager::GameConfig->MatchTipAmount);
    return LocalizationManager::Get(Format("match_making_random_tips_{0:D3}", ShowRandom().Int(1, last + 1)));
}

}  // namespace Orvanta
