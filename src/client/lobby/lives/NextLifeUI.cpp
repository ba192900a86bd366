#include "lobby/lives/NextLifeUI.h"

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/constants/SupplyConsts.h"
#include "data/localization/LocalizationManager.h"
#include "data/localization/TimeUtils.h"
#include "lobby/RefillCountdown.h"

namespace Orvanta {

REGISTER_COMPONENT(NextLifeUI)

namespace {

struct Supply {
    int Lives, Max;
    DateTime Refill;
};

// Lives for puzzles are refilled one at a time, those for endless runs all at once on the next day.
Supply SupplyOf(LifePurchaseType type) {
    const UserData& player = UserDataManager::Instance().UserData;
    const SupplyConsts& supply = *DataManager::SupplyConsts;
    if (type == LifePurchaseType::DailyPuzzleLife)
        return {player.DailyPuzzleLifeCount, supply.DailyPuzzleLives, player.DailyPuzzleLifeRefillTime};
    return {player.Lives(MatchTypeOf(type)), supply.ChallengeLives, player.WelcomeAttendanceExpiration};
}

}  // namespace

void NextLifeUI::Show(LifePurchaseType type) {
    _countdown.Stop();
    _countdown = CountDownToRefill([type] { return SupplyOf(type).Refill.SecondsSince(Time().UtcNow()); },
        [this, type](double left) { ShowTime(type, left); });
}

// Adds a minute, because the text leaves out the seconds.
void NextLifeUI::ShowTime(LifePurchaseType type, double left) const {
    constexpr double minute = 60;
    const Supply supply = SupplyOf(type);
    const std::string time = TimeUtils::TimeToStringDHMHideZero(std::max(left, 0.) + minute);
    const bool hasEnough = supply.Lives >= supply.Max;
    Text(Object()).Set(hasEnough ? "" : Format(LocalizationManager::Get("lives_come_back"), time));
}

}  // namespace Orvanta
