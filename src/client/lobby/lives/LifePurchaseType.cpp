#include "lobby/lives/LifePurchaseType.h"

#include "account/UserDataManager.h"

namespace Orvanta {

LifeOffer LifeOffer::Of(LifePurchaseType type) {
    const GameConfigValues& config = *DataManager::GameConfig;
    const UserData& player = UserDataManager::Instance().UserData;
    const auto challenge = [](const std::string& product, const std::string& task, const Challenge& run,
                               int maxTickets) {
        return LifeOffer{product, task, run.LifeAdTicket, maxTickets, run.LifeAdTicketRefillTime};
    };
    switch (type) {
        case LifePurchaseType::DailyPuzzleLife:
            return {config.DailyPuzzleLifeProductId, config.DailyPuzzleLifeTaskId0,
                player.DailyPuzzleLifeAdTicket, config.DailyPuzzleLifeAdMaxCount,
                player.DailyPuzzleLifeAdTicketRefillTime};
        case LifePurchaseType::ChallengeEasyLife:
            return challenge(config.ChallengeEasyLifeProductId, config.ChallengeEasyLifeTaskId0,
                player.ChallengeEasy, config.ChallengeEasyLifeAdMaxCount);
        case LifePurchaseType::ChallengeNormalLife:
            return challenge(config.ChallengeMediumLifeProductId, config.ChallengeMediumLifeTaskId0,
                player.ChallengeNormal, config.ChallengeMediumLifeAdMaxCount);
        case LifePurchaseType::ChallengeHardLife:
            return challenge(config.ChallengeHardLifeProductId, config.ChallengeHardLifeTaskId0,
                player.ChallengeHard, config.ChallengeHardLifeAdMaxCount);
    }
    return {};
}

}  // namespace Orvanta
