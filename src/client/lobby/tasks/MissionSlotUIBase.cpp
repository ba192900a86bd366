#include "lobby/tasks/MissionSlotUIBase.h"

#include <algorithm>

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "calls/Mission.h"
#include "core/Text.h"
#include "data/constants/GameConfigData.h"
#include "data/localization/LocalizationManager.h"
#include "interfaces/PopupOnError.h"
#include "lobby/shop/ShopUI.h"
#include "lobby/tasks/ClaimTasks.h"
#include "presentation/AtlasManager.h"
#include "presentation/popups/AnnouncementUI.h"
#include "presentation/popups/CommonDialogUI.h"
#include "presentation/popups/CommonLoadingUI.h"

namespace Orvanta {

namespace {

const UserData& MissionOwner() {
    return UserDataManager::Instance().UserData;
}

Task<> SendReRoll(int missionNumber) {
    const CommonLoadingUI::Shown waiting;
    Frontend::RerollMissionRequest request;
    request.set_missionnumber(missionNumber);
    const auto change = FrontendServiceClient::Instance().Call(Calls::Mission::RerollMission, request);
    co_await change;
}

// Exchanges the mission for another one. If the call fails, loads the account again, because the backend may
// have exchanged the mission although its response was lost.
Task<> RequestReRollMission(int missionNumber) {
    const Task<> change = SendReRoll(missionNumber);
    const Task<bool> succeeded =
        Utils::PopupOnErrorAsync(change, LocalizationManager::Get("error_msg_change_mission"));
    const bool isChanged = co_await succeeded;
    if (!isChanged) FrontendServiceClient::Instance().TrySync();
}

void CheckReRollCostEnough(int missionNumber) {
    if (MissionOwner().Gold >= MissionOwner().MissionRerollCost)
        RequestReRollMission(missionNumber);
    else
        ShopUI::OpenChargePopup({.CurrencyType = CurrencyType::Gold});
}

}  // namespace

MissionSlotData::MissionSlotData(const UserData& player, int missionNumber) : MissionNumber(missionNumber) {
    const GameConfigValues& config = *DataManager::GameConfig;
    const int daily = int(player.AllDailyMissions.size());
    const int index = IsOfPass() ? missionNumber - daily : missionNumber;
    const DailyMission& mission =
        (IsOfPass() ? player.AllPassMissions : player.AllDailyMissions).at(size_t(index - 1));
    TaskId = Format(
        "{0}{1}", IsOfPass() ? config.PassMissionTaskIdPrefix : config.DailyMissionTaskIdPrefix, index);
    IsClaimable = player.HasClaimable(TaskId);
    IsClaimed = player.HasClaimed(TaskId);

    const MissionData* row = DataManager::DailyMissionData.Find(mission.TaskId);
    // A newer backend may have missions that this version of the game doesn't know.
    if (!row) return;
    IconPath = row->IconPath;
    MissionDesc = row->Title();
    RewardIds = row->RewardIds;
    MeasureCount = row->MeasureValue;
    const bool isDone = IsClaimable || IsClaimed;
    ProgressCount = isDone ? MeasureCount : std::min(mission.MeasureValue, MeasureCount);
}

bool MissionSlotData::IsOfPass() const {
    return MissionNumber > int(std::tuple_size_v<decltype(UserData::AllDailyMissions)>);
}

void MissionSlotUIBase::OnCreated() {
    _btnClaim.Clicked().Add(*this, &MissionSlotUIBase::OnClickClaim);
    _btnReRoll.Clicked().Add([this] { OnClickReRoll(); });
}

void MissionSlotUIBase::ApplyData(const MissionSlotData& mission) {
    _mission = mission;
    _imgMissionIcon.Set(AtlasManager::GetSprite(mission.IconPath));
    _txtMissionDesc.Set(mission.MissionDesc);
    _txtMissionProgress.Set(Format("{0:N0}/{1:N0}", mission.ProgressCount, mission.MeasureCount));
    _progressBar.SetValue(float(mission.ProgressCount) / float(std::max(mission.MeasureCount, 1)));
    Self().SetSetting("claimable", MayClaim());
    Self().SetSetting("claimed", mission.IsClaimed);
    _btnClaim.SetActive(MayClaim());
    _btnReRoll.SetActive(!mission.IsClaimable && !mission.IsClaimed && mission.MeasureCount > 0);
}

void MissionSlotUIBase::OnClickClaim() {
    if (MayClaim()) ClaimTasks({{_mission.TaskId, PresentedRewards()}}, _btnClaim);
}

void MissionSlotUIBase::OnClickReRoll() const {
    const int limit = DataManager::GameConfig->BattlePassMissionRerollLimit;
    const int left = limit - MissionOwner().CurrentMissionRerollCount;
    if (left > 0) {
        const std::string question = LocalizationManager::Get(LocalizationKey::BATTLE_PASS_REROLL_DIALOG);
        CommonDialogUI::Open(Format(question, MissionOwner().MissionRerollCost, left, limit),
            [number = _mission.MissionNumber] { CheckReRollCostEnough(number); });
        return;
    }
    const int seconds = std::max(int(MissionOwner().TimeUntilNextDay()), 0);
    AnnouncementUI::Open(Format(LocalizationManager::Get(LocalizationKey::BATTLE_PASS_REROLL_REACHED_LIMIT),
        Format("{0:D2}", seconds / 3600), Format("{0:D2}", seconds / 60 % 60),
        Format("{0:D2}", seconds % 60)));
}

}  // namespace Orvanta
