#include "hud/solo/LeaderboardUI.h"

#include <algorithm>

#include "data/localization/LocalizationManager.h"
#include "data/maps/MapTitle.h"
#include "foundations/Utils.h"
#include "hosted/Analytics.h"
#include "interfaces/Account.h"
#include "interfaces/PopupOnError.h"
#include "lobby/lives/LifePurchaseUI.h"
#include "lobby/rankings/RankLeaderboardSlotUI.h"
#include "match/GameManager.h"
#include "match/players/PlayerManager.h"
#include "network/NetworkRunner.h"
#include "presentation/UIManager.h"
#include "race/PlayAlone.h"

namespace Orvanta {

REGISTER_COMPONENT(LeaderboardUI)

// Returns the runs of this match for the leaderboard: the player's own run, even if it didn't reach the goal,
// and those of others who have finished.
static std::vector<LeaderboardInfo> RunsOfMatch(PlayerRef self) {
    std::vector<LeaderboardInfo> runs;
    for (const InactivePlayer& player : PlayerManager::TotalPlayers()) {
        const LeaderboardInfo run{.Name = player.PlayerName,
            .Time = player.Score,  // the score of a time attack is the time
            .HeroId = player.HeroID,
            .IsOwn = player.PlayerRef == self};
        if (run.IsOwn || run.HasFinished()) runs.push_back(run);
    }
    return runs;
}

void LeaderboardUI::OnCreated() {
    _btnLobby.Clicked().Add(*this, &LeaderboardUI::OnClickLobby);
    _btnRetry.Clicked().Add(*this, &LeaderboardUI::OnClickRetry);
    _btnNextRandom.Clicked().Add(*this, &LeaderboardUI::OnClickNextRandom);
}

// Returns the map of this run with its records. Empty if the run was started without the backend, because
// MapOfLatestRun doesn't know such runs.
static commons::MapEntry MapOfRun(const NetworkRoomInfo& room) {
    const commons::MapEntry& latestMap = MapOfLatestRun();
    return room.MapDocId == latestMap.docid() ? latestMap : commons::MapEntry();
}

void LeaderboardUI::Show(const Json& record) {
    const Participant* player = PlayerManager::Local();
    if (!player) return GoToLobby();
    IBaseUI::Show(record);
    PlayMusic();
    const NetworkRoomInfo room = GameManager::Room();
    _match = room.MatchType;
    const commons::MapEntry map = MapOfRun(room);
    const bool hasBackendStartedRun = !map.docid().empty();  // false after a start from the command line
    _textMapName.SetPlainText(MapTitle(room.MapCreatorId, room.MapName));
    _textMapCreatorName.Set(Utils::RunnerTagToRichText(map.creatortag(), TagColor));
    ShowButtons(room, hasBackendStartedRun);
    ShowRuns(map, player->GetPlayerRef());
}

void LeaderboardUI::ShowButtons(const NetworkRoomInfo& room, bool hasBackendStartedRun) {
    const NetworkRunner* session = NetworkRunner::Current();
    const bool isAlone = session && session->Mode() == SessionMode::Single;
    _btnRetry.SetActive(isAlone && hasBackendStartedRun);
    _btnNextRandom.SetActive(room.IsRandomMap);
    _costs.SetActive(IsLifeUsingMatch(_match));
    _puzzleLives->Self().SetActive(isAlone && _match == MatchType::DailyPuzzle);
    Refresh();  // enables the buttons
}

void LeaderboardUI::ShowRuns(const commons::MapEntry& map, PlayerRef self) {
    const std::vector<LeaderboardInfo> runs = LeaderboardInfo::RankWithRecords(map, RunsOfMatch(self));
    for (size_t i = 0; i < _slots.size(); ++i) {
        _slots[i]->SetRank(i + 1);
        if (i < runs.size() && runs[i].HasFinished())
            _slots[i]->SetSlot(runs[i]);
        else
            _slots[i]->EmptySlot();
    }
    ShowOwnRun(runs);
}

// If the player's run isn't in the list, shows it in a slot of its own below the list.
void LeaderboardUI::ShowOwnRun(const std::vector<LeaderboardInfo>& runs) {
    // `runs` always contains the player's run of this match, because RunsOfMatch has added it. IsOwn is false
    // for the player's earlier records.
    const auto ownRun = std::ranges::find(runs, true, &LeaderboardInfo::IsOwn);
    const auto ownIndex = size_t(ownRun - runs.begin());
    const bool isInList = ownIndex < _slots.size() && ownRun->HasFinished();
    constexpr size_t noRank = 0;
    _playerSlot->Self().SetActive(!isInList);
    _playerSlot->SetRank(noRank);
    _playerSlot->SetSlot(*ownRun);
}

void LeaderboardUI::OnClickLobby() {
    _mapVoteUI->VoteCurrentMap();
    GoToLobby();
}

void LeaderboardUI::OnClickRetry() {
    Analytics::LogEvent("ov_play_retry");
    StartRun(Retry(_match), LocalizationKey::ERROR_MSG_FAILED_TO_RETRY);
}

void LeaderboardUI::OnClickNextRandom() {
    StartRun(PlayRandomMap(), LocalizationKey::ERROR_MSG_PLAY_TIMEATTACK);
}

void LeaderboardUI::StartRun(Task<> run, LocalizationKey failure) {
    _mapVoteUI->VoteCurrentMap();
    // If the task is already done, the run can't start, for example because the player has no life left.
    // The buttons then stay enabled.
    if (!run.Done()) SetInteractable(false);
    Utils::PopupOnErrorAsync(
        std::move(run), LocalizationManager::Get(failure), &LeaderboardUI::EnableButtons);
}

void LeaderboardUI::SetInteractable(bool interactable) const {
    _btnRetry.SetInteractable(interactable);
    _btnNextRandom.SetInteractable(interactable);
}

// Starts the run again, if the backend permits it. For the daily puzzle, this costs a life. If a new day has
// begun, there is another puzzle: the player is told so and returns to the lobby.
Task<> LeaderboardUI::Retry(MatchType match) {
    const SpawnPermission permission =
        co_await Account->RequestSpawnPermission(match, /*isFirstSpawn=*/false);
    switch (permission) {
        case SpawnPermission::Granted:
            co_await PlayAgain();
            break;
        case SpawnPermission::NoLifeLeft:
            EnableButtons();
            LifePurchaseUI::OpenTab(LifePurchaseTypeOf(match));
            break;
        case SpawnPermission::PuzzleExpired:
            EnableButtons();
            Screens->Announce(LocalizationManager::Get("error_puzzle_updated"), &GoToLobby);
            break;
        // OnClickRetry passes this task to StartRun, which shows the error and enables the buttons again.
        case SpawnPermission::Failed:
            throw std::runtime_error("the backend grants no life");
    }
}

void LeaderboardUI::EnableButtons() {
    UIManager::Instance().RefreshUI<LeaderboardUI>();
}

}  // namespace Orvanta
