#include "lobby/lives/NextLifeUI.h"

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/constants/SupplyConsts.h"
#include "data/localization/LocalizationManager.h"
#include "foundations/TimeUtils.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(NextLifeUI)

namespace {

struct Supply {
    int Lives, Most;
    DateTime Refill;
};

// Puzzles get one life after the other, endless runs all of them with the new day.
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
    _countdown = CountDown(type);
}

// A minute that has begun counts.
Routine NextLifeUI::CountDown(LifePurchaseType type) const {
    constexpr double minute = 60;
    for (;;) {
        const Supply supply = SupplyOf(type);
        const double left = supply.Refill.SecondsSince(Time().UtcNow());
        const std::string time = TimeUtils::TimeToStringDHMHideZero(std::max(left, 0.) + minute);
        const bool hasEnough = supply.Lives >= supply.Most;
        Text(Object()).Set(hasEnough ? "" : Format(LocalizationManager::Get("lives_come_back"), time));
        if (left <= 0) FrontendServiceClient::Instance().SyncNowAndThen();
        co_await UnscaledDelay(1);
    }
}

}  // namespace Orvanta
