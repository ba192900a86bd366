/*
 * Shows the daily puzzle from two sources that refresh separately. RenderTab requests the map
 * entry, stores it in _dailyPuzzleMapEntry and shows it, then waits for the countdown to end and
 * asks again. The reward and the remaining lives come from the player's data and the game's
 * tables, and are shown again on each UserDataSyncEvent while the tab is enabled. A click on the
 * enter button passes the stored entry to a coroutine, which checks for a life before it starts
 * the run.
 */
#include "lobby/world/DailyPuzzleTabUI.h"

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "data/constants/GameConfigData.h"
#include "data/maps/MapTitle.h"
#include "data/progression/MissionData.h"
#include "data/rewards/ContentDetailData.h"
#include "data/rewards/RewardData.h"
#include "foundations/TimeUtils.h"
#include "foundations/Utils.h"
#include "hosted/Analytics.h"
#include "lobby/lives/LifePurchaseUI.h"
#include "lobby/puzzle/PuzzleCountdown.h"
#include "lobby/rankings/RankLeaderboardSlotUI.h"
#include "presentation/AtlasManager.h"
#include "race/PlayAlone.h"

namespace Orvanta {

REGISTER_COMPONENT(DailyPuzzleTabUI)

void DailyPuzzleTabUI::OnCreated() {
    _btnEnterPuzzle.Clicked().Add(*this, &DailyPuzzleTabUI::OnClickEnterPuzzle);
    _btnPurchaseLife.Clicked().Add([] { LifePurchaseUI::OpenTab(LifePurchaseType::DailyPuzzleLife); });
}

void DailyPuzzleTabUI::OnEnabled() {
    StartListening();
    // Until the new response arrives, this shows the entry from the last visit, or an empty one
    // that can't be entered.
    ShowPuzzle();
    ShowAccount();
    LyrithWorldTab::OnEnabled();
}

void DailyPuzzleTabUI::OnDisabled() {
    StopListening();
    LyrithWorldTab::OnDisabled();
}

Routine DailyPuzzleTabUI::RenderTab() {
    for (;;) {
        const CancelSource leaving;  // with this body
        const auto asked = FrontendServiceClient::Instance().GetDailyPuzzle(leaving.Token());
        // An exception here leaves the loop and ends up in Render, which announces it. The tab
        // then asks again only after another Refresh.
        _dailyPuzzleMapEntry = co_await asked;
        ShowPuzzle();
        const Routine stay = CountDownToNextPuzzle(
            [this](double left) { _txtRemainingTime.Set(TimeUtils::TimeToStringHMSHideZero(left)); });
        co_await stay;
    }
}

void DailyPuzzleTabUI::ShowPuzzle() const {
    const Commons::MapEntry& puzzle = _dailyPuzzleMapEntry;
    _btnEnterPuzzle.SetInteractable(!puzzle.docid().empty());
    _txtMapName.SetName(MapTitle(puzzle.creatorid(), puzzle.mapname()));
    _txtMapCreator.Set(Utils::RunnerTagToRichText(puzzle.creatortag(), TagColor));
    _leaderboard->ShowLeaderboard(puzzle);
    if (!puzzle.docid().empty()) _dailyPuzzleThumbnail->Show(puzzle);
}

void DailyPuzzleTabUI::ShowAccount() const {
    const UserData& player = UserDataManager::Instance().UserData;
    const std::string& task = DataManager::GameConfig->DailyPuzzleTaskId;
    // Only the mission's last reward is shown, so its RewardIds must not be empty.
    const RewardData& reward = DataManager::RewardData[DataManager::DailyMissionData[task].RewardIds.back()];
    _imgRewardIcon.Set(AtlasManager::GetSprite(DataManager::ContentData[reward.ContentId].IconPath));
    _txtRewardAmount.Set(Format("{0}", reward.Amount));
    _layerClaimed.SetActive(player.HasClaimed(task));
    _txtRemainPuzzleLives.Set(Format("{0}", player.DailyPuzzleLifeCount));
}

// Takes a copy, because RenderTab can replace the tab's entry while the life check is awaited.
static Task<> EnterPuzzle(Commons::MapEntry puzzle) {
    const Task<bool> asked = LifePurchaseUI::HasLife(MatchType::DailyPuzzle);
    const bool hasLife = co_await asked;
    if (!hasLife) co_return;
    Analytics::LogEvent("ov_play_daily_puzzle", {{"map_name", puzzle.mapname()}});
    const Task<> run = PlayAlone(MatchType::DailyPuzzle, puzzle);
    co_await run;
}

void DailyPuzzleTabUI::OnClickEnterPuzzle() {
    Utils::PopupOnErrorAsync(EnterPuzzle(_dailyPuzzleMapEntry),
        LocalizationManager::Get(LocalizationKey::ERROR_MSG_PLAY_TIMEATTACK));
}

}  // namespace Orvanta
