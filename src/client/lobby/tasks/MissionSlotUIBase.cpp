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

// Returns whether the player has enough gold to exchange a mission. If not, a popup offers to open the shop,
// which sells gold.
bool CheckReRollCostEnough() {
    const UserData& player = UserDataManager::Instance().UserData;
    const bool hasEnoughGold = player.Gold >= player.MissionRerollCost;
    if (!hasEnoughGold) ShopUI::OpenChargePopup({.CurrencyType = CurrencyType::Gold});
    return hasEnoughGold;
}

// Shows a message that no more missions can be exchanged today, with the time until the next day.
void AnnounceReRollLimit() {
    const int secondsLeft = std::max(int(UserDataManager::Instance().UserData.TimeUntilNextDay()), 0);
    const std::string hours = Format("{0:D2}", secondsLeft / 3600);
    const std::string minutes = Format("{0:D2}", secondsLeft / 60 % 60);
    const std::string seconds = Format("{0:D2}", secondsLeft % 60);
    const std::string message = LocalizationManager::Get(LocalizationKey::BATTLE_PASS_REROLL_REACHED_LIMIT);
    AnnouncementUI::Open(Format(message, hours, minutes, seconds));
}

constexpr int dailyMissionCount = int(std::tuple_size_v<decltype(UserData::AllDailyMissions)>);

}  // namespace

// A mission has two task ids. DailyMission::TaskId identifies what the player has to do.
// MissionSlotData::TaskId identifies the reward to claim, and consists of a prefix and the mission's number
// in its list.
MissionSlotData::MissionSlotData(const UserData& player, int missionNumber) : MissionNumber(missionNumber) {
    const GameConfigValues& config = *DataManager::GameConfig;
    const auto& missions = IsOfPass() ? player.AllPassMissions : player.AllDailyMissions;
    const std::string& prefix = IsOfPass() ? config.PassMissionTaskIdPrefix : config.DailyMissionTaskIdPrefix;
    const int numberInList = IsOfPass() ? missionNumber - dailyMissionCount : missionNumber;
    TaskId = Format("{0}{1}", prefix, numberInList);
    IsClaimable = player.HasClaimable(TaskId);
    IsClaimed = player.HasClaimed(TaskId);
    ReadMission(missions.at(size_t(numberInList - 1)));
}

void MissionSlotData::ReadMission(const DailyMission& mission) {
    const MissionData* row = DataManager::DailyMissionData.Find(mission.TaskId);
    if (!row) return;  // only a newer version of the game knows this mission
    IconPath = row->IconPath;
    MissionDesc = row->Title();
    RewardIds = row->RewardIds;
    MeasureCount = row->MeasureValue;
    ProgressCount = IsDone() ? MeasureCount : std::min(mission.MeasureValue, MeasureCount);
}

bool MissionSlotData::IsOfPass() const {
    return MissionNumber > dailyMissionCount;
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
    _btnReRoll.SetActive(mission.IsKnownToThisVersion() && !mission.IsDone());
}

void MissionSlotUIBase::OnClickClaim() {
    if (MayClaim()) ClaimTasks({{_mission.TaskId, PresentedRewards()}}, _btnClaim);
}

// Asks the player whether to exchange the mission for another one. If the player has reached the day's limit,
// shows a message instead.
void MissionSlotUIBase::OnClickReRoll() const {
    const UserData& player = UserDataManager::Instance().UserData;
    const int limit = DataManager::GameConfig->BattlePassMissionRerollLimit;
    const int remainingCount = limit - player.CurrentMissionRerollCount;
    if (remainingCount <= 0) return AnnounceReRollLimit();
    const std::string question = LocalizationManager::Get(LocalizationKey::BATTLE_PASS_REROLL_DIALOG);
    const auto onConfirm = [missionNumber = _mission.MissionNumber] {
        const bool canPay = CheckReRollCostEnough();  // if not, a popup has told the player
        if (canPay) RequestReRollMission(missionNumber);
    };
    CommonDialogUI::Open(Format(question, player.MissionRerollCost, remainingCount, limit), onConfirm);
}

}  // namespace Orvanta
