#include "lobby/pass/BattlePassStockIndicator.h"

#include <algorithm>

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/constants/GameConfigData.h"
#include "lobby/CountDownThenUpdateAccount.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(BattlePassStockIndicator)

void BattlePassStockIndicator::OnEnabled() {
    ShowStockPoints();
    const auto secondsToRefill = [] {
        const DateTime refillTime = UserDataManager::Instance().UserData.BattlePass.StockRefillTime;
        return Time().SecondsUntil(refillTime);
    };
    _countdown = CountDownThenUpdateAccount(secondsToRefill, [this](double secondsLeft) {
        const int totalSeconds = std::max(int(secondsLeft), 0);
        const int minutes = totalSeconds / 60 % 60;  // the stock is refilled hourly, so hours aren't shown
        const int seconds = totalSeconds % 60;
        _txtRefillTime.Set(Format("{0:D2}:{1:D2}", minutes, seconds));
    });
}

// Shows how many pass points are in stock: the player can still get this number of points from races.
void BattlePassStockIndicator::ShowStockPoints() {
    const GameConfigValues& config = *DataManager::GameConfig;
    const int pointsInStock = UserDataManager::Instance().UserData.BattlePass.PointsInStock;
    _imgPassPoint.Set(AtlasManager::GetSprite("icon/pass_point"));
    _txtStockCount.Set(Format("{0}/{1}", pointsInStock, config.BattlePassRefillStockLimit));
    _txtStockRecovery.Set(Format("+{0}", config.BattlePassRefillStockRecovery));
    _refill.SetActive(pointsInStock < config.BattlePassRefillStockLimit);
}

}  // namespace Orvanta
