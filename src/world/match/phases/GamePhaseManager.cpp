#include "match/phases/GamePhaseManager.h"

#include "core/Log.h"
#include "core/Text.h"
#include "events/UncaughtError.h"
#include "foundations/DebugPrint.h"
#include "match/GameModeManager.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "match/phases/GamePhaseStateMachine.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "scenes/GameSceneManager.h"
#include "simulation/OV.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(GamePhaseManager)

void GamePhaseManager::Spawned() {
    const PhaseChangeStruct initialState;
    if (HasStateAuthority()) {
        PhaseChangeData = initialState;
        CurrentRound = 1;
    }
    // This peer enters its first phase when the authority replaces the initial NextPhase by another one.
    _enteredPhase = initialState.NextPhase;
    _phases = Object().GetAll<GamePhaseStateMachine>();
    *OV::GamePhaseManager = this;  // makes this manager available to the whole game
}

GamePhase GamePhaseManager::CurrentPhase() const {
    const PhaseChangeStruct change = PhaseChangeData;
    return change.Timer.ExpiredOrNotRunning() ? change.NextPhase : change.PrevPhase;
}

// Lets a phase begin when the timer has expired, or at once if the timer isn't running. Ignores repeated
// requests for the same phase.
void GamePhaseManager::ChangeState(GamePhase phase, TickTimer timer) {
    if (!IsSpawned() || !HasStateAuthority() || PhaseChangeData->NextPhase == phase) return;
    DebugPrint::Log("GamePhaseManager", "{0} follows {1}", phase, CurrentPhase());
    PhaseChangeData = {.PrevPhase = CurrentPhase(), .NextPhase = phase, .Timer = timer};
}

void GamePhaseManager::ChangeStateAfter(float seconds, GamePhase phase) {
    ChangeState(phase, TickTimer::FromSeconds(seconds));
}

void GamePhaseManager::Tick() {
    if (IsChangeRequested()) return;
    if (_timeLimit.Expired()) return EndOverduePhase();
    if (_isChangingPhase) return;
    if (GamePhaseStateMachine* phase = FindPhase(_enteredPhase)) phase->Process(Runner());
}

GamePhaseStateMachine* GamePhaseManager::FindPhase(GamePhase wanted) const {
    for (GamePhaseStateMachine* phase : _phases)
        if (phase->GamePhase() == wanted) return phase;
    return nullptr;
}

// --------------------------------------------------------------------------------- from phase to phase

void GamePhaseManager::OnPhaseChange() {
    if (!_isChangingPhase) MoveToNextPhase();
}

void GamePhaseManager::EndOverduePhase() {
    _timeLimit = {};
    ConsoleLog(
        LogLevel::Warning, Format("The phase {0} has exceeded its time limit and is ended", _enteredPhase));
    try {
        FindPhase(_enteredPhase)->GoToNextPhase();
    } catch (...) {
        LogUncaught("ending an overdue phase");
    }
    const bool isStuck = !IsChangeRequested();
    if (isStuck) ChangeState(GamePhase::GameResult);
}

// Calls Enter or Exit of a phase, and waits until the call is done. Logs an error or a timeout instead of
// throwing it, so that the match goes on.
static Task<> RunOrLogError(const char* nameInLog, GamePhaseStateMachine& phase,
    Task<> (GamePhaseStateMachine::*enterOrExit)(NetworkRunner&), NetworkRunner& runner) {
    constexpr double maxDuration = 60;  // seconds
    try {
        const Task<> step = (phase.*enterOrExit)(runner);
        co_await Within(maxDuration, step);
    } catch (...) {
        LogUncaught(nameInLog);
    }
}

// Leaves the current phase and enters the next one.
Task<> GamePhaseManager::EnterPhase(GamePhase next) {
    if (GamePhaseStateMachine* lastPhase = FindPhase(_enteredPhase))
        co_await RunOrLogError("a phase's exit", *lastPhase, &GamePhaseStateMachine::Exit, Runner());
    if (!IsValid()) co_return;
    _enteredPhase = next;
    _enteredRound = CurrentRound;
    GamePhaseStateMachine* nextPhase = FindPhase(next);
    _timeLimit = {};
    const float maxDuration = nextPhase && HasStateAuthority() ? nextPhase->TimeLimit() : 0;
    if (maxDuration > 0) _timeLimit = TickTimer::FromSeconds(maxDuration);
    GamePhaseChangedEvent::Trigger(next);
    if (nextPhase)
        co_await RunOrLogError("a phase's entry", *nextPhase, &GamePhaseStateMachine::Enter, Runner());
}

void GamePhaseManager::EnterResultPhase() {
    if (_enteredPhase == GamePhase::POTG) EnterPhase(GamePhase::GameResult);
}

// Returns true if the match has begun while this peer is still loading the level. The peer must then wait,
// because the phases need the level.
static bool IsStillLoadingLevel() {
    return GameSceneManager::CurrentSceneType() == SceneType::LOADING &&
           GameSceneManager::NextOrCurrentSceneType() == SceneType::IN_GAME &&
           OV::CurrentPhase() != GamePhase::Loading;
}

// Returns the phase that this peer must enter now, or nothing if it must still wait. Called again and again
// until the peer has entered NextPhase.
std::optional<GamePhase> GamePhaseManager::PhaseToEnter() const {
    if (IsStillLoadingLevel()) return {};
    const PhaseChangeStruct change = PhaseChangeData;
    const bool hasEnteredPrevPhase = _enteredPhase == change.PrevPhase && !IsInEarlierRound();
    const bool hasNextPhaseBegun = change.Timer.ExpiredOrNotRunning();  // until then, PrevPhase goes on
    if (!hasNextPhaseBegun) {
        if (hasEnteredPrevPhase) return {};
        return change.PrevPhase;  // this peer is late, for example because it was loading
    }
    // The countdown before a race sets up the light, the music and the controls. So a peer that has missed
    // the countdown enters it first, and then the race.
    const bool hasMissedCountdown = !hasEnteredPrevPhase && change.PrevPhase == GamePhase::Countdown &&
                                    change.NextPhase == GamePhase::Running;
    return hasMissedCountdown ? GamePhase::Countdown : change.NextPhase;
}

// Enters phases until this peer has reached the latest one. If the phase changes several times while this
// peer is entering a phase, only the latest change counts.
Task<> GamePhaseManager::MoveToNextPhase() {
    _isChangingPhase = true;
    while (IsValid() && IsChangeRequested()) {
        co_await Until([this] { return !IsValid() || PhaseToEnter(); });
        if (!IsValid()) break;
        const GamePhase next = *PhaseToEnter();
        co_await EnterPhase(next);
    }
    _isChangingPhase = false;
}

// ------------------------------------------------------------------------------------------- rounds

bool GamePhaseManager::IsLastRound() const {
    if (AgentManager::AllAgents().empty()) return false;
    const ModeType mode = GameModeManager::Instance().ModeType();
    const int alivePlayers = PlayerManager::GetAlivePlayerCount();
    return IsBattleRun(mode) ? alivePlayers == 1 : mode == ModeType::TimeAttack && alivePlayers == 0;
}

}  // namespace Orvanta
