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
#include "match/phases/GamePhase.h"
#include "match/players/PlayerManager.h"
#include "match/records/GamePlayDataManager.h"
#include "match/results/InGameRaceResultSyncEvent.h"
#include "network/NetworkRunner.h"
#include "simulation/OV.h"

namespace Orvanta {

// Sends the players their results and rewards: at the end of the race, or earlier if they have lost their
// last life.
class InGameRaceResultSyncManager final : public NetworkBehaviour, Listener<InGameRaceResultSyncEvent> {
    void Spawned() override {
        _result = {};
        _isResultShown = false;
        _rewardsByUid.clear();
        StartListening();
    }
    void Despawned() override { StopListening(); }
    void OnEvent(const InGameRaceResultSyncEvent& event) override;

    // `areOutEarly` is true if these players have lost their last life while the race goes on.
    void SendResults(const std::vector<PlayerRef>& players, bool areOutEarly);
    // "Dedi" stands for a dedicated server, which receives the rewards from the backend.
    Task<> ReceiveGameResultDedi(std::vector<PlayerRef> players, bool areOutEarly);
    void ReceiveGameResult(const std::vector<GameResultResponse>& results, bool isOutEarly);
    RemoteCall<&InGameRaceResultSyncManager::ReceiveGameResult> RPC_ReceiveGameResult{
        this, From::Authority, To::All};
    void ShowTimeAttackResult();
    void ShowResult();

    Json _result;  // of the local player, until ShowResult is called
    bool _isResultShown = false;
    std::map<std::string, GameResultResponse> _rewardsByUid;  // filled only on a game server
};
REGISTER_COMPONENT(InGameRaceResultSyncManager)

// Sends the result of a solo run to the backend.
static Task<> PostSingleModeRecord() {
    const GameManager& match = **GameManager::Instance;
    const Participant* player = PlayerManager::Local();
    if (!player) return {};
    const NetworkRoomInfo room = match.RoomInfo;
    const GamePlayData* playData = GamePlayDataManager::Instance().Get(player->GetPlayerRef());
    return Account->PostRecord({.MatchType = room.MatchType,
        .MapDocId = room.MapDocId,
        .Score = player->Score,
        .SuperCoin = player->SuperCoin,
        .HeroID = player->HeroID,
        .SkinID = player->SkinID,
        .PlayData = playData ? *playData : GamePlayData(),
        .Start = match.MatchStartTime,
        .End = match.MatchEndTime});
}

static bool IsTimeAttack() {
    return GameModeManager::Instance().ModeType() == ModeType::TimeAttack;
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
        case InGameRaceResultSyncEvent::E::SendResults:
            if (HasStateAuthority()) SendResults(event.PlayerRefs, event.IsRetire);
            return;
    }
}

void InGameRaceResultSyncManager::SendResults(const std::vector<PlayerRef>& players, bool areOutEarly) {
    StorePlaces(players);
    const bool isOnGameServer = GameServer->Players() != nullptr;
    if (isOnGameServer) {
        ReceiveGameResultDedi(players, areOutEarly);  // gets rewards from the backend, and sends them too
        return;
    }
    std::vector<GameResultResponse> resultsWithoutRewards;  // only matched races bring rewards
    for (const PlayerRef player : players) resultsWithoutRewards.push_back({.PlayerRef = player});
    RPC_ReceiveGameResult(resultsWithoutRewards, areOutEarly);
    const bool isSoloRun = Runner().Mode() == SessionMode::Single && IsTimeAttack();
    if (isSoloRun)
        Utils::PopupOnErrorAsync(PostSingleModeRecord(), LocalizationManager::Get("error_post_record"));
}

// Returns the people (all players except bots) who get a result now, by their Uid. At the end of the race,
// all of them get one, even those who have left. Before that, only the people among `players` do.
static std::map<std::string, PlayerRef> PeopleWithResult(
    const std::vector<PlayerRef>& players, bool isRaceOver) {
    std::map<std::string, PlayerRef> people;
    for (const InactivePlayer& player : PlayerManager::TotalPlayers()) {
        const bool isPerson = !player.Uid.empty() && !IsBotUid(player.Uid);
        const bool getsResult = isRaceOver || std::ranges::count(players, player.PlayerRef) > 0;
        if (isPerson && getsResult) people[player.Uid] = player.PlayerRef;
    }
    return people;
}

// Called on a game server. Reports the results to the backend, receives the rewards, and sends them to the
// players. A player who is out early gets the rewards at once, but the new rating only at the end of the
// race.
Task<> InGameRaceResultSyncManager::ReceiveGameResultDedi(std::vector<PlayerRef> players, bool areOutEarly) {
    const bool isRaceOver = !areOutEarly;
    const std::map<std::string, PlayerRef> people = PeopleWithResult(players, isRaceOver);
    // The players whose rewards haven't arrived yet. If an earlier report has failed or is still in progress,
    // a player is reported again, but the backend pays each player only once.
    std::vector<std::string> uidsToReward;
    for (const auto& [uid, player] : people) {
        const bool wasRewarded = _rewardsByUid.contains(uid);
        if (!wasRewarded) uidsToReward.push_back(uid);
    }
    const Task<GameServerInterface::Results> report = GameServer->ReportResult(isRaceOver, uidsToReward);
    const GameServerInterface::Results resultsOfAll = co_await report;  // not only of `uidsToReward`
    if (!IsSpawned()) co_return;  // the session has ended; players find the rewards in their accounts

    std::vector<GameResultResponse> resultsToSend;
    for (const auto& [uid, result] : resultsOfAll) {
        const auto person = people.find(uid);
        if (person == people.end()) continue;
        // If the player was out early, the rewards from that time stay valid, so try_emplace doesn't replace
        // them. Only the rating is new.
        _rewardsByUid.try_emplace(uid, result);
        GameResultResponse resultToSend = _rewardsByUid[uid];
        resultToSend.Mmr = result.Mmr;
        resultToSend.PlayerRef = person->second;
        resultsToSend.push_back(resultToSend);
    }
    RPC_ReceiveGameResult(resultsToSend, areOutEarly);
}

// Called on every peer. Shows the local player's result at once in a time attack, or if the player is out
// early. Otherwise stores it for ShowResult. If the backend responds so late that the race is decided,
// ignores the result of a player who was out early, because ShowResult shows the final one.
void InGameRaceResultSyncManager::ReceiveGameResult(
    const std::vector<GameResultResponse>& results, bool isOutEarly) {
    const PlayerRef localPlayer = Runner().LocalPlayer();
    const auto result = std::ranges::find(results, localPlayer, &GameResultResponse::PlayerRef);
    if (!localPlayer || result == results.end()) return;
    if (IsTimeAttack()) return ShowTimeAttackResult();
    if (!isOutEarly)
        _result = ToScreenData(*result);
    else if (!IsDecided(OV::CurrentPhase()))
        Screens->Open("RaceResultBottomUI", ToScreenData(*result));
}

static const char* ResultScreenOfTimeAttack(MatchType matchType) {
    if (matchType == MatchType::Stage) return "StageResultUI";
    return IsChallengeMatch(matchType) ? "EndlessRunLifeGainPopupUI" : "LeaderboardUI";
}

void InGameRaceResultSyncManager::ShowTimeAttackResult() {
    _isResultShown = true;
    Screens->Open(ResultScreenOfTimeAttack(GameManager::Room().MatchType), {});
}

// Shows the local player's result, unless it is shown already. If the host hasn't sent the result, because it
// is frozen or gone, shows only the place.
void InGameRaceResultSyncManager::ShowResult() {
    const PlayerRef localPlayer = Runner().LocalPlayer();
    if (!localPlayer || _isResultShown) return;
    if (IsTimeAttack()) return ShowTimeAttackResult();
    const bool isResultMissing = _result.is_null();
    const GameResultResponse resultWithoutRewards{.PlayerRef = localPlayer};
    if (isResultMissing) _result = ToScreenData(resultWithoutRewards);
    _isResultShown = true;
    const MatchType matchType = GameManager::Room().MatchType;
    Screens->Open(matchType == MatchType::Tutorial ? "InGameTutorialCompleteUI" : "RaceResultUI", _result);
    if (isResultMissing && matchType == MatchType::Matchmake)  // there should have been rewards
        Screens->Announce(LocalizationManager::Get("error_no_result"));
}

}  // namespace Orvanta
