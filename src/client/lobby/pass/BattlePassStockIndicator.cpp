#include "lobby/pass/BattlePassStockIndicator.h"

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/constants/GameConfigData.h"
#include "lobby/RefillCountdown.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(BattlePassStockIndicator)

static const BattlePass& PassWithStock() {
    return UserDataManager::Instance().UserData.BattlePass;
}

void BattlePassStockIndicator::OnEnabled() {
    ShowStockPoints();
    _countdown =
        CountDownToRefill([] { return PassWithStock().StockRefillTime.SecondsSince(Time().UtcNow()); },
            [this](double left) { UpdateRemainingTime(left); });
}

void BattlePassStockIndicator::ShowStockPoints() {
    const GameConfigValues& config = *DataManager::GameConfig;
    _imgPassPoint.Set(AtlasManager::GetSprite("icon/pass_point"));
    _txtStockCount.Set(Format("{0}/{1}", PassWithStock().PointsInStock, config.BattlePassRefillStockLimit));
    _txtStockRecovery.Set(Format("+{0}", config.BattlePassRefillStockRecovery));
}

void BattlePassStockIndicator::UpdateRemainingTime(double left) const {
    const bool isFull = PassWithStock().PointsInStock >= DataManager::GameConfig->BattlePassRefillStockLimit;
    const int seconds = isFull || left < 0 ? 0 : int(left);
    _txtRefillTime.Set(Format("{0:D2}:{1:D2}", seconds / 60 % 60, seconds % 60));
}

}  // namespace Orvanta
