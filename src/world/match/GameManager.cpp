/*
 * Runs the match data of a session from start to shutdown. StartGame closes the session to
 * newcomers and sends a remote call that makes the peers load the level. Timer events then start
 * the clocks, and Tick ends the match when the chase timer expires. Restart leaves through
 * LeaveSession, which reports an abandoned run before it shuts the session down. The static
 * queries go through Instance, which Spawned sets and Despawned clears, or through the current
 * session and phase.
 */
#include "match/GameManager.h"

#include "core/Log.h"
#include "data/constants/GamePlayConsts.h"
#include "data/constants/SupplyConsts.h"
#include "data/localization/LocalizationManager.h"
#include "foundations/DebugPrint.h"
#include "interfaces/Account.h"
#include "interfaces/PopupOnError.h"
#include "match/GameModeManager.h"
#include "match/loading/SyncedLoadingManager.h"
#include "match/players/PlayerManager.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "objects/Scenes.h"
#include "scenes/GameSceneManager.h"
#include "simulation/OV.h"

namespace Orvanta {

REGISTER_COMPONENT(GameManager)

NetworkRoomInfo GameManager::Room() {
    const GameManager* manager = Instance->Get();
    if (!manager || !manager->IsSpawned()) return {};
    // This is a copy, so the correction of the match type below doesn't change the replicated
    // value.
    NetworkRoomInfo room = manager->RoomInfo;
    // A networked match is either Matchmake or HostJoin. Other types can cost players one of the lives in
    // their accounts, so a host mustn't be able to set them for its clients.
    const bool isNetworked = manager->Runner().Mode() != SessionMode::Single;
    // For example, Tutorial becomes HostJoin here, so IsTraining is false in networked sessions.
    if (isNetworked && room.MatchType != MatchType::Matchmake) room.MatchType = MatchType::HostJoin;
    return room;
}

bool GameManager::IsInSinglePlayerRace() {
    const NetworkRunner* session = NetworkRunner::Current();
    const GamePhase phase = OV::CurrentPhase();
    return session && session->Mode() == SessionMode::Single &&
           (phase == GamePhase::Countdown || phase == GamePhase::Running);
}

bool GameManager::HostsOthers() {
    const Ref<NetworkRunner> session = NetworkRunner::Current();
    // A host who is alone in the session gets false, because the list must have at least two
    // players.
    return !HasEnded(session) && session->IsServer() && session->Players().size() > 1;
}

bool GameManager::IsTraining() {
    const IGamePhaseManager* phases = OV::GamePhaseManager->Get();
    return phases && phases->IsValid() && phases->IsFirstRound() && Room().MatchType == MatchType::Tutorial;
}

void GameManager::Spawned() {
    // A second manager leaves before it registers itself or listens to events. The check in
    // Despawned keeps it from clearing the Instance of the first.
    if (*Instance) return Runner().Despawn(NetObject());  // a session has only one
    KeepAcrossScenes(Object());
    *Instance = this;
    if (HasStateAuthority())
        for (Participant* player : PlayerManager::ActivePlayers()) player->Ready = false;
    StartListening();
}

void GameManager::Despawned() {
    StopListening();
    if (*Instance == this) *Instance = nullptr;
}

void GameManager::Tick() {
    if (!HasStateAuthority() || !_roundTimer->Expired()) return;
    // Clearing the timer makes this happen once per chase. An expired timer that stayed would end
    // the match again on the next tick.
    _roundTimer = TickTimer();
    GameModeManager::Instance().EndMatchByRanking();
}

// ------------------------------------------------------------------------------------------- winners

void GameManager::SetRoundWinningPlayer(PlayerRef player) {
    networkedWinningPlayer = player;
    // A player without an entry starts from 0, so the first win stores 1. Each call counts, so
    // call this once per round.
    if (player) winTracker.Set(player, GetWinCount(player) + 1);
}

PlayerRef GameManager::GameWinningPlayer() const {
    PlayerRef winner;
    int mostWins = 0;
    for (const auto [player, wins] : winTracker) {
        // Only a higher count replaces the leader, so in a tie the earlier entry stays: with 2, 3
        // and 3 wins, the second player wins. Without any wins the result is a null player.
        if (wins <= mostWins) continue;
        winner = player;
        mostWins = wins;
    }
    return winner;
}

// --------------------------------------------------------------------------------------------- start

void GameManager::StartGame() {
    for (Participant* player : PlayerManager::ActivePlayers()) player->BeginMatch();
    Runner().IsOpen = false;
    Runner().IsVisible = false;
    if (IGamePhaseManager* phases = OV::GamePhaseManager->Get()) phases->ChangeState(GamePhase::Loading);
    // Incremented before the call, so the first match has number 1. The counter isn't replicated;
    // the other peers get the number as the argument of the call.
    ++_matchNumber;
    RPC_StartGame(_matchNumber);
}

// Runs on each peer through RPC_StartGame. The synced loading gets the match number before the
// scene changes.
void GameManager::LoadInGame(int matchNumber) {
    if (SyncedLoadingManager* loading = SyncedLoadingManager::Instance->Get()) loading->Begin(matchNumber);
    GameSceneManager::SetGameScene(SceneType::IN_GAME);
}

// -------------------------------------------------------------------------------------------- clocks

float GameManager::GetTimeAttackScore() const {
    return SecondsSince(_timeAttackStartTick);
}

float GameManager::TimeAttackLimit() const {
    // A limit of 0 or less means that the map sets none, and the general constant applies.
    const float limitOfMap = RoomInfo->MatchTimeLimit;
    return limitOfMap > 0 ? limitOfMap : float(DataManager::SupplyConsts->TimeAttackSeconds);
}

void GameManager::OnEvent(const RoundTimerUIEvent& event) {
    using E = RoundTimerUIEvent::E;
    // Both events restart the clock at the current tick, from which GetTimeAttackScore measures.
    if (event.EventType == E::SetTimer || event.EventType == E::StartIncreaseTimer)
        _timeAttackStartTick = Runner().Tick();
    const bool isCrownChase = GameModeManager::Instance().ModeType() == ModeType::CrownChaser;
    // StartChaseTimer triggers an event of this same type, but with StartDecreaseTimer, which
    // matches neither condition here, so it can't start the timer again.
    if (event.EventType == E::On && isCrownChase) StartChaseTimer();
}

void GameManager::StartChaseTimer() {
    // The timer must be set before the event is triggered, because the event carries its remaining
    // seconds.
    _roundTimer = TickTimer::FromSeconds(DataManager::GamePlay->CrownchaserRoundTime);
    RoundTimerUIEvent::Trigger(RoundTimerUIEvent::E::StartDecreaseTimer, _roundTimer->RemainingSeconds());
}

// -------------------------------------------------------------------------------------------- the end

bool GameManager::SessionEndsByItself() {
    const NetworkRunner* session = NetworkRunner::Current();
    return session && session->Mode() != SessionMode::Single && OV::CurrentPhase() == GamePhase::GameResult;
}

// Reports that the player has left a solo run, so that the next try costs a life. If a run ends unexpectedly,
// for example by a crash, it isn't reported, and the next try is free.
static Task<> ReportAbandonedRun(NetworkRoomInfo room) {
    // LeaveSession doesn't wait for this task, so a failure has to be handled here. It is only
    // logged and doesn't keep the player from leaving.
    try {
        const Task<> report = Account->PostRecord({.MatchType = room.MatchType, .MapDocId = room.MapDocId});
        co_await report;
    } catch (const std::exception&) {
        LogCurrentException("Can't report the abandoned run");
    }
}

static Task<> LeaveSession(ShutdownReason reason) {
    NetworkRunner* runner = NetworkRunner::Current();
    // If the session is already shut down, a repeated call ends here, without a second report.
    if (!runner || runner->IsShutdown()) co_return;
    // The phase and the room are read before the shutdown, since Room() returns an empty value
    // once the manager is gone. A run that is already ending doesn't count as abandoned.
    const bool isRunning = OV::CurrentPhase() == GamePhase::Running && !runner->IsEnding();
    const NetworkRoomInfo room = GameManager::Room();
    // Not awaited, so leaving doesn't wait for the account's answer. The task has its own copy of
    // the room.
    if (isRunning && IsLifeUsingMatch(room.MatchType)) ReportAbandonedRun(room);
    PlayerManager::ResetPlayerManager();
    co_await runner->Shutdown(reason);
}

void GameManager::Restart(ShutdownReason reason) {
    DebugPrint::Log("GameManager", "Restart: {0}", int(reason));
    // Restart returns without waiting for the shutdown to finish; if leaving fails, the player
    // sees this message.
    Utils::PopupOnErrorAsync(
        LeaveSession(reason), LocalizationManager::Get(LocalizationKey::ERROR_MSG_FAILED_TO_RETURN_TO_LOBBY));
}

}  // namespace Orvanta
