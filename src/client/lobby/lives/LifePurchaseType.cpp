/*
 * Builds the offer for a kind of life from two sources: the game configuration gives the product,
 * the task and the maximum, and the player's data gives the advertisements left and the refill
 * time. The result is a snapshot, so callers ask again after the account changes.
 */
#include "lobby/lives/LifePurchaseType.h"

#include "account/UserDataManager.h"

namespace Orvanta {

LifeOffer LifeOffer::Of(LifePurchaseType type) {
    const GameConfigValues& config = *DataManager::GameConfig;
    const UserData& player = UserDataManager::Instance().UserData;
    // Without a default case, a compiler can warn when a new kind of life has no offer here.
    switch (type) {
        // The daily puzzle's tickets are fields of the player's data itself, while each challenge
        // difficulty has its own group of fields.
        case LifePurchaseType::DailyPuzzleLife:
            return {.ProductId = config.DailyPuzzleLifeProductId,
                .AdTaskId = config.DailyPuzzleLifeTaskId0,
                .AdsLeft = player.DailyPuzzleLifeAdTicket,
                .MaxAds = config.DailyPuzzleLifeAdMaxCount,
                .AdRefillTime = player.DailyPuzzleLifeAdTicketRefillTime};
        case LifePurchaseType::ChallengeEasyLife:
            return {.ProductId = config.ChallengeEasyLifeProductId,
                .AdTaskId = config.ChallengeEasyLifeTaskId0,
                .AdsLeft = player.ChallengeEasy.LifeAdTicket,
                .MaxAds = config.ChallengeEasyLifeAdMaxCount,
                .AdRefillTime = player.ChallengeEasy.LifeAdTicketRefillTime};
        case LifePurchaseType::ChallengeNormalLife:  // the configuration calls this difficulty "medium"
            return {.ProductId = config.ChallengeMediumLifeProductId,
                .AdTaskId = config.ChallengeMediumLifeTaskId0,
                .AdsLeft = player.ChallengeNormal.LifeAdTicket,
                .MaxAds = config.ChallengeMediumLifeAdMaxCount,
                .AdRefillTime = player.ChallengeNormal.LifeAdTicketRefillTime};
        case LifePurchaseType::ChallengeHardLife:
            return {.ProductId = config.ChallengeHardLifeProductId,
                .AdTaskId = config.ChallengeHardLifeTaskId0,
                .AdsLeft = player.ChallengeHard.LifeAdTicket,
                .MaxAds = config.ChallengeHardLifeAdMaxCount,
                .AdRefillTime = player.ChallengeHard.LifeAdTicketRefillTime};
    }
    // A value outside the enumeration gets an offer without ids and with no advertisements left.
    return {};
}

}  // namespace Orvanta
