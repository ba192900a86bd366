#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>
#include <utility>

#include "data/constants/GamePlayConsts.h"
#include "data/localization/LocalizationManager.h"
#include "foundations/DebugPrint.h"
#include "interfaces/GameResultResponse.h"
#include "interfaces/GameServer.h"
#include "interfaces/PopupOnError.h"
#include "interfaces/Screens.h"
#include "match/GameManager.h"
#include "match/GameModeManager.h"
#include "match/players/PlayerManager.h"
#include "match/records/GamePlayDataManager.h"
#include "match/results/InGameRaceResultSyncEvent.h"
#include "network/NetworkRunner.h"

namespace Orvanta {

// Sends the players their results and rewards: at the end of the race, or when they are out for good.
class InGameRaceResultSyncManager final : public NetworkBehaviour, Listener<InGameRaceResultSyncEvent> {
    void Spawned() override {
        _result = {};
        _isShown = false;
        _rewarded.clear();
        StartListening();
    }
    void Despawned() override { StopListening(); }
    void OnEvent(const InGameRaceResultSyncEvent& event) override;

    Task<> ReceiveGameResultDedi(std::vector<PlayerRef> players, bool isRetire);
    void ReceiveGameResult(const std::vector<GameResultResponse>& results, bool isRetire);
    RemoteCall<&InGameRaceResultSyncManager::ReceiveGameResult> RPC_ReceiveGameResult{
        this, From::Authority, To::All};
    void Show(const GameResultResponse& result, bool isRetire);
    void ShowResult();

    Json _result;  // of the local player; shown at GameResultEnd
    bool _isShown = false;
    std::map<std::string, GameResultResponse> _rewarded;  // on a game server, the rewards by Uid
};
REGISTER_COMPONENT(InGameRaceResultSyncManager)

// Sends the time of a solo run to the backend.
static Task<> PostSingleModeRecord() {
    const GameManager& match = **GameManager::Instance;
    const Participant* player = PlayerManager::Local();
    if (!player) co_return;
    const NetworkRoomInfo room = match.RoomInfo;
    const GamePlayData* playData = GamePlayDataManager::Instance().Get(player->GetPlayerRef());
    const Task<> report = Account->PostRecord({.MatchType = room.MatchType,
        .MapDocId = room.MapDocId,
        .Score = player->Score,
        .SuperCoin = player->SuperCoin,
        .HeroID = player->HeroID,
        .SkinID = player->SkinID,
        .PlayData = playData ? *playData : GamePlayData(),
        .Start = match.MatchStartTime,
        .End = match.MatchEndTime});
    co_await report;
}

// Stores the current places of these players in LastRank.
static void StorePlaces(const std::vector<PlayerRef>& players) {
    const ModeType mode = GameModeManager::Instance().ModeType();
    int place = 0;
    for (const InactivePlayer& ranked : PlayerManager::RankOrderedPlayers(mode)) {
        ++place;
        Participant* player = PlayerManager::Get(ranked.PlayerRef);
        const bool isConcerned = std::ranges::find(players, ranked.PlayerRef) != players.end();
        if (player && isConcerned) player->LastRank = place;
    }
}

void InGameRaceResultSyncManager::OnEvent(const InGameRaceResultSyncEvent& event) {
    using enum InGameRaceResultSyncEvent::E;
    if (event.EventType == Retire) {
        Screens->Open("RaceResultBottomUI", {});
    } else if (event.EventType == GameResultEnd) {
        ShowResult();
    } else if (event.EventType == ReceiveGameResult && HasStateAuthority()) {
        StorePlaces(event.PlayerRefs);
        if (GameServer->Players()) {
            ReceiveGameResultDedi(event.PlayerRefs, event.IsRetire);
            return;
        }
        std::vector<GameResultResponse> results;  // only matched races bring rewards
        for (const PlayerRef player : event.PlayerRefs) results.push_back({.PlayerRef = player});
        RPC_ReceiveGameResult(results, event.IsRetire);
        if (Runner().Mode() == SessionMode::Single &&
            GameModeManager::Instance().ModeType() == ModeType::TimeAttack)
            Utils::PopupOnErrorAsync(PostSingleModeRecord(), LocalizationManager::Get("error_post_record"));
    }
}

// Reports the results to the backend, which pays each player once. Players who were out early get their
// rewards then, and at the end only the change of their rating. Players who have left are also reported and
// paid.
Task<> InGameRaceResultSyncManager::ReceiveGameResultDedi(std::vector<PlayerRef> players, bool isRetire) {
    std::vector<std::string> uidsToReward;
    std::map<std::string, PlayerRef> playersByUid;
    for (const InactivePlayer& player : PlayerManager::TotalPlayers()) {
        if (player.Uid.empty() || player.Uid.starts_with("bot-")) continue;
        if (isRetire && !std::ranges::count(players, player.PlayerRef)) continue;
        playersByUid[player.Uid] = player.PlayerRef;
        if (!_rewarded.contains(player.Uid)) uidsToReward.push_back(player.Uid);
    }
    const bool isRaceOver = !isRetire;
    const Task<GameServerInterface::Results> report = GameServer->ReportResult(isRaceOver, uidsToReward);
    const GameServerInterface::Results results = co_await report;
    if (!IsSpawned()) co_return;  // the session has ended; players find the rewards in their accounts
    std::vector<GameResultResponse> resultsToSend;
    for (const auto& [uid, result] : results) {
        if (!playersByUid.contains(uid)) continue;
        GameResultResponse& reward = _rewarded[uid];
        if (std::ranges::count(uidsToReward, uid)) reward = result;
        reward.Mmr = result.Mmr;
        resultsToSend.push_back(reward);
        resultsToSend.back().PlayerRef = playersByUid[uid];
    }
    RPC_ReceiveGameResult(resultsToSend, isRetire);
}

void InGameRaceResultSyncManager::ReceiveGameResult(
    const std::vector<GameResultResponse>& results, bool isRetire) {
    const PlayerRef local = Runner().LocalPlayer();
    for (const GameResultResponse& result : results)
        if (local && result.PlayerRef == local) return Show(result, isRetire);
}

void InGameRaceResultSyncManager::Show(const GameResultResponse& result, bool isRetire) {
    if (GameModeManager::Instance().ModeType() == ModeType::TimeAttack) {
        _isShown = true;
        const MatchType match = GameManager::Room().MatchType;
        return Screens->Open(match == MatchType::Stage ? "StageResultUI"
                             : IsChallengeMatch(match) ? "EndlessRunLifeGainPopupUI"
                                                       : "LeaderboardUI",
            {});
    }
    if (isRetire) return Screens->Open("RaceResultBottomUI", ToRecord(result));
    _result = ToRecord(result);
}

// Shows only the place if the host hasn't sent the result, because it is frozen or gone.
void InGameRaceResultSyncManager::ShowResult() {
    const PlayerRef local = Runner().LocalPlayer();
    if (!local || _isShown) return;
    const bool hasNoResult = _result.is_null();
    if (hasNoResult) Show({.PlayerRef = local}, /*isRetire=*/false);
    if (_isShown) return;
    _isShown = true;
    const MatchType match = GameManager::Room().MatchType;
    Screens->Open(match == MatchType::Tutorial ? "InGameTutorialCompleteUI" : "RaceResultUI", _result);
    if (hasNoResult && match == MatchType::Matchmake)  // there should have been rewards
        Screens->Announce(LocalizationManager::Get("error_no_result"));
}

}  // namespace Orvanta
