#pragma once

#include "account/UserData.h"
#include "data/constants/GameConfigData.h"

namespace Orvanta {

// The kinds of lives. Each belongs to a kind of match.
enum class LifePurchaseType { DailyPuzzleLife, ChallengeEasyLife, ChallengeNormalLife, ChallengeHardLife };
constexpr LifePurchaseType LifePurchaseTypeOf(MatchType match) {
    return match == MatchType::DailyPuzzle ? LifePurchaseType::DailyPuzzleLife
                                           : LifePurchaseType(int(LifePurchaseType::ChallengeEasyLife) +
                                                              int(match) - int(MatchType::ChallengeEasy));
}
constexpr MatchType MatchTypeOf(LifePurchaseType type) {
    return type == LifePurchaseType::DailyPuzzleLife ? MatchType::DailyPuzzle
                                                     : MatchType(int(MatchType::ChallengeEasy) + int(type) -
                                                                 int(LifePurchaseType::ChallengeEasyLife));
}

// How the player can get more lives of a kind.
struct LifeOffer {
    std::string ProductId;
    std::string AdTaskId;
    int AdTickets = 0,
        MaxAdTickets = 0;  // advertisements that the player can still watch, and their number after a refill
    DateTime RefillTime;

    static LifeOffer Of(LifePurchaseType type);
};

}  // namespace Orvanta
