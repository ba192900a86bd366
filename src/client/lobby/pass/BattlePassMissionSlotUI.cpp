/*
 * Adds a lock and an amount of pass points to the base mission slot. CanBeClaimed serves both the
 * slot's own MayClaim and the page's check, so they agree.
 */
#include "lobby/pass/BattlePassMissionSlotUI.h"

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/constants/GameConfigData.h"
#include "lobby/pass/BattlePassPurchase.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(BattlePassMissionSlotUI)

static bool IsMissionLocked(const MissionSlotData& mission) {
    // Daily missions are never locked. A finished pass mission of a player without a paid pass can
    // have IsClaimable set, yet CanBeClaimed returns false.
    return mission.IsOfPass() && !IsPaid(UserDataManager::Instance().UserData.BattlePass.Type);
}

bool BattlePassMissionSlotUI::CanBeClaimed(const MissionSlotData& mission) {
    return mission.IsClaimable && !IsMissionLocked(mission);
}

void BattlePassMissionSlotUI::OnCreated() {
    MissionSlotUIBase::OnCreated();
    _imgPassPoints.Set(AtlasManager::GetSprite("icon/pass_point"));
    _layerLocked.Clicked().Add([] { BattlePassPurchase::AskToConfirm(BattlePassPurchase::Vip); });
}

void BattlePassMissionSlotUI::ApplyData(const MissionSlotData& mission) {
    MissionSlotUIBase::ApplyData(mission);
    const GameConfigValues& config = *DataManager::GameConfig;
    Self().SetSetting("ofPass", mission.IsOfPass());
    const int passPoints =
        mission.IsOfPass() ? config.ExpectedPassMissionRewardPoints : config.ExpectedDailyMissionRewardPoints;
    _txtPassPoints.Set(Format("{0}", passPoints));
    // The lock depends on the account's pass type at this moment, so ApplyData must run again
    // after a purchase.
    _layerLocked.SetActive(IsMissionLocked(mission));
}

}  // namespace Orvanta
