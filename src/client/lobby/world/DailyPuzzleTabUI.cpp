#include "lobby/world/DailyPuzzleTabUI.h"

#include "account/FrontendServiceClient.h"
#include "data/constants/GameConfigData.h"
#include "data/progression/MissionData.h"
#include "data/rewards/ContentDetailData.h"
#include "data/rewards/RewardData.h"
#include "foundations/TimeUtils.h"
#include "foundations/Utils.h"
#include "hosted/Analytics.h"
#include "lobby/lives/LifePurchaseUI.h"
#include "lobby/rankings/RankLeaderboardSlotUI.h"
#include "options/UserDataManager.h"
#include "presentation/AtlasManager.h"
#include "race/PlayAlone.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(DailyPuzzleTabUI)

void DailyPuzzleTabUI::OnCreated() {
    _btnEnterPuzzle.Clicked().Add(*this, &DailyPuzzleTabUI::OnClickEnterPuzzle);
    _btnPurchaseLife.Clicked().Add([] { LifePurchaseUI::OpenTab(LifePurchaseType::DailyPuzzleLife); });
}

void DailyPuzzleTabUI::OnEnabled() {
    StartListening();
    ShowPuzzle();
    ShowAccount();
    LyrithWorldTab::OnEnabled();
}

void DailyPuzzleTabUI::OnDisabled() {
    StopListening();
    LyrithWorldTab::OnDisabled();
}

// When its time is up, there is another one.
Routine DailyPuzzleTabUI::RenderTab() {
    constexpr double pause = 5;  // seconds, if the backend is behind
    for (;;) {
        const auto asked = FrontendServiceClient::Instance().GetDailyPuzzle();
        _dailyPuzzleMapEntry = co_await asked;
        ShowPuzzle();
        const DateTime end = FrontendServiceClient::Instance().DailyPuzzleExpirationTime;
        for (double left = 1; left > 0;) {
            left = end.SecondsSince(Time().UtcNow());
            _txtRemainingTime.Set(TimeUtils::TimeToStringHMSHideZero(left));
            co_await UnscaledDelay(1);
        }
        co_await UnscaledDelay(pause);
    }
}

void DailyPuzzleTabUI::ShowPuzzle() const {
    const Commons::MapEntry& puzzle = _dailyPuzzleMapEntry;
    _btnEnterPuzzle.SetInteractable(!puzzle.docid().empty());
    _txtMapName.SetName(puzzle.mapname());
    _txtMapCreator.Set(Utils::RunnerTagToRichText(puzzle.creatortag(), TagColor));
    _leaderboard->ShowLeaderboard(puzzle);
    if (!puzzle.docid().empty()) _dailyPuzzleThumbnail->Show(puzzle);
}

void DailyPuzzleTabUI::ShowAccount() const {
    const UserData& player = UserDataManager::Instance().UserData;
    const std::string& task = DataManager::GameConfig->DailyPuzzleTaskId;
    const RewardData& reward = DataManager::RewardData[DataManager::DailyMissionData[task].RewardIds.back()];
    _imgRewardIcon.Set(AtlasManager::GetSprite(DataManager::ContentData[reward.ContentId].IconPath));
    _txtRewardAmount.Set(Format("{0}", reward.Amount));
    _layerClaimed.SetActive(player.HasClaimed(task));
    _txtRemainPuzzleLives.Set(Format("{0}", player.DailyPuzzleLifeCount));
}

void DailyPuzzleTabUI::OnClickEnterPuzzle() {
    if (UserDataManager::Instance().UserData.DailyPuzzleLifeCount < 1)
        return LifePurchaseUI::OpenTab(LifePurchaseType::DailyPuzzleLife);
    Analytics::LogEvent("ov_play_daily_puzzle", {{"map_name", _dailyPuzzleMapEntry.mapname()}});
    Utils::PopupOnErrorAsync(PlayAlone(MatchType::DailyPuzzle, _dailyPuzzleMapEntry),
        LocalizationManager::Get(LocalizationKey::ERROR_MSG_PLAY_TIMEATTACK));
}

}  // namespace Orvanta
