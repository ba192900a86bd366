/*
 * Keeps a text up to date with the time until lives come back, and empties it while the player has
 * as many lives as the refill limit or more. Show starts a countdown whose seconds come from
 * LifeSupplyOf, and each update goes to ShowTime, which reads the lives and the limit again.
 */
#include "lobby/lives/NextLifeUI.h"

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/constants/SupplyConsts.h"
#include "data/localization/LocalizationManager.h"
#include "data/localization/TimeUtils.h"
#include "lobby/CountDownThenUpdateAccount.h"

namespace Orvanta {

REGISTER_COMPONENT(NextLifeUI)

namespace {

struct LifeSupply {
    int Lives;
    int RefillLimit;
    double SecondsToRefill;
};

// Lives for puzzles are refilled one at a time, those for endless runs (challenges) all at once on the next
// day.
LifeSupply LifeSupplyOf(LifePurchaseType type) {
    const UserData& player = UserDataManager::Instance().UserData;
    const SupplyConsts& limits = *DataManager::SupplyConsts;
    if (type == LifePurchaseType::DailyPuzzleLife)
        return {.Lives = player.DailyPuzzleLifeCount,
            .RefillLimit = limits.DailyPuzzleLives,
            .SecondsToRefill = Time().SecondsUntil(player.DailyPuzzleLifeRefillTime)};
    return {.Lives = player.Lives(MatchTypeOf(type)),
        .RefillLimit = limits.ChallengeLives,
        .SecondsToRefill = player.TimeUntilNextDay()};
}

}  // namespace

void NextLifeUI::Show(LifePurchaseType type) {
    // Ends the countdown of the type shown before, so that two countdowns don't write into the
    // same text.
    _countdown.Stop();
    _countdown = CountDownThenUpdateAccount([type] { return LifeSupplyOf(type).SecondsToRefill; },
        [this, type](double secondsLeft) { ShowTime(type, secondsLeft); });
}

void NextLifeUI::ShowTime(LifePurchaseType type, double secondsLeft) const {
    const LifeSupply supply = LifeSupplyOf(type);
    // With a limit of 5, a player with 4 lives sees the time, and one with 5 or 6 sees nothing.
    const bool willBeRefilled = supply.Lives < supply.RefillLimit;
    if (!willBeRefilled) return Text(Object()).Set("");
    const std::string time = TimeUtils::CountdownText(secondsLeft);
    Text(Object()).Set(Format(LocalizationManager::Get("lives_come_back"), time));
}

}  // namespace Orvanta
