#include "lobby/pass/BattlePassStockIndicator.h"

#include <algorithm>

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
            [this](double left) {
                const int seconds = std::max(int(left), 0);
                _txtRefillTime.Set(Format("{0:D2}:{1:D2}", seconds / 60 % 60, seconds % 60));
            });
}

void BattlePassStockIndicator::ShowStockPoints() {
    const GameConfigValues& config = *DataManager::GameConfig;
    _imgPassPoint.Set(AtlasManager::GetSprite("icon/pass_point"));
    _txtStockCount.Set(Format("{0}/{1}", PassWithStock().PointsInStock, config.BattlePassRefillStockLimit));
    _txtStockRecovery.Set(Format("+{0}", config.BattlePassRefillStockRecovery));
    _refill.SetActive(PassWithStock().PointsInStock < config.BattlePassRefillStockLimit);
}

}  // namespace Orvanta
