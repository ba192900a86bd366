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
    void Show(const GameResultResponse& own, bool isRetire);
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
    const auto* measured = GamePlayDataManager::Instance().Get(player->GetPlayerRef());
    const Task<> posted = Account->PostRecord({.MatchType = room.MatchType,
        .MapDocId = room.MapDocId,
        .Score = player->Score,
        .SuperCoin = player->SuperCoin,
        .HeroID = player->HeroID,
        .SkinID = player->SkinID,
        .PlayData = measured ? *measured : GamePlayData(),
        .Start = match.MatchStartTime,
        .End = match.MatchEndTime});
    co_await posted;
}

// Stores the current places of these players in LastRank.
static void KeepPlaces(const std::vector<PlayerRef>& players) {
    int place = 0;
    for (const InactivePlayer& one :
        PlayerManager::RankOrderedPlayers(GameModeManager::Instance().ModeType())) {
        ++place;
        Participant* player = PlayerManager::Get(one.PlayerRef);
        if (player && std::ranges::find(players, one.PlayerRef) != players.end()) player->LastRank = place;
    }
}

void InGameRaceResultSyncManager::OnEvent(const InGameRaceResultSyncEvent& event) {
    using enum InGameRaceResultSyncEvent::E;
    if (event.EventType == Retire) {
        Screens->Open("RaceResultBottomUI", {});
    } else if (event.EventType == GameResultEnd) {
        ShowResult();
    } else if (event.EventType == ReceiveGameResult && HasStateAuthority()) {
        KeepPlaces(event.PlayerRefs);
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
    std::vector<std::string> uids;
    std::map<std::string, PlayerRef> seats;
    for (const InactivePlayer& one : PlayerManager::TotalPlayers()) {
        if (one.Uid.empty() || one.Uid.starts_with("bot-")) continue;
        if (isRetire && !std::ranges::count(players, one.PlayerRef)) continue;
        seats[one.Uid] = one.PlayerRef;
        if (!_rewarded.contains(one.Uid)) uids.push_back(one.Uid);
    }
    const Task<GameServerInterface::Results> reported = GameServer->ReportResult(!isRetire, uids);
    const GameServerInterface::Results results = co_await reported;
    if (!IsSpawned()) co_return;  // the session has ended; players find the rewards in their accounts
    std::vector<GameResultResponse> told;
    for (const auto& [uid, result] : results) {
        if (!seats.contains(uid)) continue;
        if (std::ranges::count(uids, uid)) _rewarded[uid] = result;
        _rewarded[uid].Mmr = result.Mmr;
        told.push_back(_rewarded[uid]);
        told.back().PlayerRef = seats[uid];
    }
    RPC_ReceiveGameResult(told, isRetire);
}

void InGameRaceResultSyncManager::ReceiveGameResult(
    const std::vector<GameResultResponse>& results, bool isRetire) {
    const PlayerRef local = Runner().LocalPlayer();
    for (const GameResultResponse& result : results)
        if (local && result.PlayerRef == local) return Show(result, isRetire);
}

void InGameRaceResultSyncManager::Show(const GameResultResponse& own, bool isRetire) {
    if (GameModeManager::Instance().ModeType() == ModeType::TimeAttack) {
        _isShown = true;
        const MatchType match = GameManager::Room().MatchType;
        return Screens->Open(match == MatchType::Stage ? "StageResultUI"
                             : IsChallengeMatch(match) ? "EndlessRunLifeGainPopupUI"
                                                       : "LeaderboardUI",
            {});
    }
    if (isRetire) return Screens->Open("RaceResultBottomUI", ToRecord(own));
    _result = ToRecord(own);
}

// Shows only the place if the host hasn't sent the result, because it is frozen or gone.
void InGameRaceResultSyncManager::ShowResult() {
    const PlayerRef local = Runner().LocalPlayer();
    if (!local || _isShown) return;
    const bool isUnknown = _result.is_null();
    if (isUnknown) Show({.PlayerRef = local}, false);
    if (std::exchange(_isShown, true)) return;
    const MatchType match = GameManager::Room().MatchType;
    Screens->Open(match == MatchType::Tutorial ? "InGameTutorialCompleteUI" : "RaceResultUI", _result);
    if (isUnknown && match == MatchType::Matchmake)  // there should have been rewards
        Screens->Announce(LocalizationManager::Get("error_no_result"));
}

}  // namespace Orvanta
