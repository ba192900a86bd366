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
    if (HasStateAuthority()) {
        PhaseChangeData = {};
        CurrentRound = 1;
    }
    _enteredPhase = GamePhase::Introduction;
    _phases = Object().GetAll<GamePhaseStateMachine>();
    *OV::GamePhaseManager = this;  // makes this manager available to the whole game
}

GamePhase GamePhaseManager::CurrentPhase() const {
    const PhaseChangeStruct change = PhaseChangeData;
    return change.Timer.ExpiredOrNotRunning() ? change.NextPhase : change.PrevPhase;
}

// Ignores repeated requests for the same phase.
void GamePhaseManager::ChangeState(GamePhase phase, TickTimer timer) {
    if (!IsSpawned() || !HasStateAuthority() || PhaseChangeData->NextPhase == phase) return;
    DebugPrint::Log("GamePhaseManager", "{0} follows {1}", phase, CurrentPhase());
    PhaseChangeData = {.PrevPhase = CurrentPhase(), .NextPhase = phase, .Timer = timer};
}

void GamePhaseManager::ChangeState(GamePhase phase, float delayInSeconds) {
    ChangeState(phase, TickTimer::FromSeconds(delayInSeconds));
}

void GamePhaseManager::Tick() {
    const bool isPhaseEnding = PhaseChangeData->NextPhase != _enteredPhase;
    if (isPhaseEnding) return;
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
    const bool hasNextPhase = PhaseChangeData->NextPhase != _enteredPhase;
    if (!hasNextPhase) ChangeState(GamePhase::GameResult);
}

// Calls Enter or Exit of a phase, and waits until it has ended. Logs an error or a timeout instead of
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
    if (GamePhaseStateMachine* current = FindPhase(_enteredPhase))
        co_await RunOrLogError("a phase's exit", *current, &GamePhaseStateMachine::Exit, Runner());
    if (!IsValid()) co_return;
    _enteredPhase = next;
    GamePhaseStateMachine* phase = FindPhase(next);
    const float maxDuration = phase && HasStateAuthority() ? phase->TimeLimit() : 0;
    _timeLimit = maxDuration > 0 ? TickTimer::FromSeconds(maxDuration) : TickTimer();
    GamePhaseChangedEvent::Trigger(next);
    if (phase) co_await RunOrLogError("a phase's entry", *phase, &GamePhaseStateMachine::Enter, Runner());
}

void GamePhaseManager::ShowResult() {
    if (_enteredPhase == GamePhase::POTG) EnterPhase(GamePhase::GameResult);
}

// Returns true if the match has begun while this peer is still loading the level. The peer must then wait,
// because the phases need the level.
static bool IsStillLoadingLevel() {
    return GameSceneManager::CurrentSceneType() == SceneType::LOADING &&
           GameSceneManager::NextSceneType() == SceneType::IN_GAME &&
           OV::CurrentPhase() != GamePhase::Loading;
}

// Returns the phase that this peer should enter next. A peer that has missed the countdown enters that first,
// because the countdown sets up the light, the music and the controls.
GamePhase GamePhaseManager::PhaseToEnter() const {
    const GamePhase current = CurrentPhase();
    const bool comesFromCountdown = PhaseChangeData->PrevPhase == GamePhase::Countdown;
    const bool hasMissedCountdown =
        current == GamePhase::Running && comesFromCountdown && _enteredPhase != GamePhase::Countdown;
    return hasMissedCountdown ? GamePhase::Countdown : current;
}

// Enters phases until this peer has reached the latest one. If the phase changes several times while this
// peer is entering a phase, only the latest change counts.
Task<> GamePhaseManager::MoveToNextPhase() {
    _isChangingPhase = true;
    // Normally, this peer waits until NextPhase is due. But if two changes have arrived in a single update,
    // this peer has missed PrevPhase, and enters that at once.
    const auto canEnterPhase = [this] {
        const bool hasMissedPhase = PhaseChangeData->PrevPhase != _enteredPhase;
        const bool isNextPhaseDue = PhaseChangeData->Timer.ExpiredOrNotRunning();
        return (isNextPhaseDue || hasMissedPhase) && !IsStillLoadingLevel();
    };
    while (IsValid() && PhaseChangeData->NextPhase != _enteredPhase) {
        co_await Until([&] { return !IsValid() || canEnterPhase(); });
        if (!IsValid()) break;
        const Task<> entry = EnterPhase(PhaseToEnter());
        co_await entry;
    }
    _isChangingPhase = false;
}

// ------------------------------------------------------------------------------------------- rounds

bool GamePhaseManager::IsLastRound() const {
    if (AgentManager::AllAgents().empty()) return false;
    const ModeType mode = GameModeManager::Instance().ModeType();
    const int alivePlayers = PlayerManager::GetAlivePlayerCount();
    return CostsLives(mode) ? alivePlayers == 1 : mode == ModeType::TimeAttack && alivePlayers == 0;
}

}  // namespace Orvanta
