#pragma once

#include "account/UserData.h"
#include "data/constants/GameConfigData.h"

namespace Orvanta {

// The kinds of lives. Each kind belongs to a type of match for which IsLifeUsingMatch returns true.
enum class LifePurchaseType { DailyPuzzleLife, ChallengeEasyLife, ChallengeNormalLife, ChallengeHardLife };

constexpr MatchType MatchTypeOf(LifePurchaseType type) {
    switch (type) {
        case LifePurchaseType::DailyPuzzleLife:
            return MatchType::DailyPuzzle;
        case LifePurchaseType::ChallengeEasyLife:
            return MatchType::ChallengeEasy;
        case LifePurchaseType::ChallengeNormalLife:
            return MatchType::ChallengeNormal;
        case LifePurchaseType::ChallengeHardLife:
            return MatchType::ChallengeHard;
    }
    return {};
}

// Call this only for matches that use lives.
constexpr LifePurchaseType LifePurchaseTypeOf(MatchType match) {
    switch (match) {
        case MatchType::ChallengeEasy:
            return LifePurchaseType::ChallengeEasyLife;
        case MatchType::ChallengeNormal:
            return LifePurchaseType::ChallengeNormalLife;
        case MatchType::ChallengeHard:
            return LifePurchaseType::ChallengeHardLife;
        case MatchType::DailyPuzzle:
        default:
            return LifePurchaseType::DailyPuzzleLife;
    }
}

// How the player can get more lives of a kind: by buying a product, or by watching an advertisement, which
// completes a task. The number of advertisements is limited until the next refill.
struct LifeOffer {
    std::string ProductId;
    std::string AdTaskId;
    int AdsLeft = 0;
    int MaxAds = 0;  // after a refill
    DateTime AdRefillTime;

    static LifeOffer Of(LifePurchaseType type);
};

}  // namespace Orvanta
