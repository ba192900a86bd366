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
        _isResultShown = false;
        _rewardsByUid.clear();
        StartListening();
    }
    void Despawned() override { StopListening(); }
    void OnEvent(const InGameRaceResultSyncEvent& event) override;

    void SendResults(const std::vector<PlayerRef>& players, bool isRetire);
    Task<> ReceiveGameResultDedi(std::vector<PlayerRef> players, bool isRetire);
    void ReceiveGameResult(const std::vector<GameResultResponse>& results, bool isRetire);
    RemoteCall<&InGameRaceResultSyncManager::ReceiveGameResult> RPC_ReceiveGameResult{
        this, From::Authority, To::All};
    void ShowOrStoreResult(const GameResultResponse& result, bool isRetire);
    void ShowResult();

    Json _result;  // of the local player; shown at GameResultEnd
    bool _isResultShown = false;
    std::map<std::string, GameResultResponse> _rewardsByUid;  // filled only on a game server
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
        if (std::ranges::find(players, ranked.PlayerRef) == players.end()) continue;
        if (Participant* player = PlayerManager::Get(ranked.PlayerRef)) player->LastRank = place;
    }
}

void InGameRaceResultSyncManager::OnEvent(const InGameRaceResultSyncEvent& event) {
    switch (event.EventType) {
        case InGameRaceResultSyncEvent::E::Retire:
            return Screens->Open("RaceResultBottomUI", {});
        case InGameRaceResultSyncEvent::E::GameResultEnd:
            return ShowResult();
        case InGameRaceResultSyncEvent::E::ReceiveGameResult:
            if (HasStateAuthority()) SendResults(event.PlayerRefs, event.IsRetire);
            return;
    }
}

void InGameRaceResultSyncManager::SendResults(const std::vector<PlayerRef>& players, bool isRetire) {
    StorePlaces(players);
    const bool isOnGameServer = GameServer->Players() != nullptr;
    if (isOnGameServer) {
        ReceiveGameResultDedi(players, isRetire);
        return;
    }
    std::vector<GameResultResponse> resultsWithoutRewards;  // only matched races bring rewards
    for (const PlayerRef player : players) resultsWithoutRewards.push_back({.PlayerRef = player});
    RPC_ReceiveGameResult(resultsWithoutRewards, isRetire);
    const bool isSoloRun = Runner().Mode() == SessionMode::Single &&
                           GameModeManager::Instance().ModeType() == ModeType::TimeAttack;
    if (isSoloRun)
        Utils::PopupOnErrorAsync(PostSingleModeRecord(), LocalizationManager::Get("error_post_record"));
}

// Called on a game server. Reports the results to the backend, and sends the players their rewards. A player
// who is out early gets the rewards then, and the change of the rating at the end of the race.
Task<> InGameRaceResultSyncManager::ReceiveGameResultDedi(std::vector<PlayerRef> players, bool isRetire) {
    const bool isRaceOver = !isRetire;
    std::vector<std::string> uidsToReward;  // each player is rewarded once
    std::map<std::string, PlayerRef> playersByUid;
    for (const InactivePlayer& player : PlayerManager::TotalPlayers()) {
        const bool isPerson = !player.Uid.empty() && !IsBotUid(player.Uid);
        // At the end, all players are reported, even those who have left.
        const bool isReported = isRaceOver || std::ranges::count(players, player.PlayerRef) > 0;
        if (!isPerson || !isReported) continue;
        playersByUid[player.Uid] = player.PlayerRef;
        const bool wasRewarded = _rewardsByUid.contains(player.Uid);
        if (!wasRewarded) uidsToReward.push_back(player.Uid);
    }

    const Task<GameServerInterface::Results> report = GameServer->ReportResult(isRaceOver, uidsToReward);
    const GameServerInterface::Results results = co_await report;
    if (!IsSpawned()) co_return;  // the session has ended; players find the rewards in their accounts

    std::vector<GameResultResponse> resultsToSend;
    for (const auto& [uid, result] : results) {
        if (!playersByUid.contains(uid)) continue;
        GameResultResponse& reward = _rewardsByUid[uid];
        const bool isRewardedNow = std::ranges::count(uidsToReward, uid) > 0;
        if (isRewardedNow) reward = result;
        reward.Mmr = result.Mmr;  // also new for players who were rewarded earlier
        GameResultResponse resultToSend = reward;
        resultToSend.PlayerRef = playersByUid[uid];
        resultsToSend.push_back(resultToSend);
    }
    RPC_ReceiveGameResult(resultsToSend, isRetire);
}

void InGameRaceResultSyncManager::ReceiveGameResult(
    const std::vector<GameResultResponse>& results, bool isRetire) {
    const PlayerRef localPlayer = Runner().LocalPlayer();
    for (const GameResultResponse& result : results)
        if (localPlayer && result.PlayerRef == localPlayer) return ShowOrStoreResult(result, isRetire);
}

static const char* ResultScreenOfTimeAttack(MatchType matchType) {
    if (matchType == MatchType::Stage) return "StageResultUI";
    return IsChallengeMatch(matchType) ? "EndlessRunLifeGainPopupUI" : "LeaderboardUI";
}

// Shows the local player's result at once in a time attack, or if the player is out early. Otherwise stores
// the result for ShowResult.
void InGameRaceResultSyncManager::ShowOrStoreResult(const GameResultResponse& result, bool isRetire) {
    if (GameModeManager::Instance().ModeType() == ModeType::TimeAttack) {
        _isResultShown = true;
        return Screens->Open(ResultScreenOfTimeAttack(GameManager::Room().MatchType), {});
    }
    if (isRetire) return Screens->Open("RaceResultBottomUI", ToRecord(result));
    _result = ToRecord(result);
}

// Shows the stored result. If the host hasn't sent one, because it is frozen or gone, shows only the place.
void InGameRaceResultSyncManager::ShowResult() {
    const PlayerRef localPlayer = Runner().LocalPlayer();
    if (!localPlayer || _isResultShown) return;
    const bool isResultMissing = _result.is_null();
    if (isResultMissing) ShowOrStoreResult({.PlayerRef = localPlayer}, /*isRetire=*/false);
    if (_isResultShown) return;  // in a time attack, the call above has shown the result
    _isResultShown = true;
    const MatchType matchType = GameManager::Room().MatchType;
    Screens->Open(matchType == MatchType::Tutorial ? "InGameTutorialCompleteUI" : "RaceResultUI", _result);
    if (isResultMissing && matchType == MatchType::Matchmake)  // there should have been rewards
        Screens->Announce(LocalizationManager::Get("error_no_result"));
}

}  // namespace Orvanta
