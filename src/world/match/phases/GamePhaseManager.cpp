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
    _entered = GamePhase::Introduction;
    _states = Object().GetAll<GamePhaseStateMachine>();
    *OV::GamePhaseManager = this;
}

GamePhase GamePhaseManager::CurrentPhase() const {
    const PhaseChangeStruct change = PhaseChangeData;
    return change.Timer.ExpiredOrNotRunning() ? change.NextPhase : change.PrevPhase;
}

// Ignores repeated requests for the same phase.
void GamePhaseManager::ChangeState(GamePhase phase, TickTimer timer) {
    if (!IsSpawned() || !HasStateAuthority() || PhaseChangeData->NextPhase == phase) return;
    DebugPrint::Log("GamePhaseManager", "{0} follows {1}", phase, CurrentPhase());
    PhaseChangeData = {CurrentPhase(), phase, timer};
}

void GamePhaseManager::ChangeState(GamePhase phase, float delayInSeconds) {
    ChangeState(phase, TickTimer::FromSeconds(delayInSeconds));
}

void GamePhaseManager::Tick() {
    if (PhaseChangeData->NextPhase != _entered) return;
    if (_patience.Expired()) return GoOnAnyway();
    if (_isMoving) return;
    if (GamePhaseStateMachine* state = StateOf(_entered)) state->Process(Runner());
}

GamePhaseStateMachine* GamePhaseManager::StateOf(GamePhase phase) const {
    for (GamePhaseStateMachine* state : _states)
        if (state->GamePhase() == phase) return state;
    return nullptr;
}

// --------------------------------------------------------------------------------- from phase to phase

void GamePhaseManager::OnPhaseChange() {
    if (!_isMoving) MoveToNextPhase();
}

void GamePhaseManager::GoOnAnyway() {
    _patience = {};
    ConsoleLog(LogLevel::Warning, Format("{0} doesn't end by itself", _entered));
    try {
        StateOf(_entered)->GoOn();
    } catch (...) {
        LogUncaught("going on without a phase's end");
    }
    if (PhaseChangeData->NextPhase == _entered) ChangeState(GamePhase::GameResult);
}

// Waits for the entry or exit of a phase. Logs an error or a timeout instead of throwing it, so that the
// match goes on.
static Task<> Finish(const char* what, Task<> step) {
    constexpr double longestStep = 60;  // seconds
    try {
        co_await Within(longestStep, step);
    } catch (...) {
        LogUncaught(what);
    }
}

// Leaves the current phase first.
Task<> GamePhaseManager::Enter(GamePhase next) {
    if (GamePhaseStateMachine* state = StateOf(_entered))
        co_await Finish("a phase's exit", state->Exit(Runner()));
    if (!IsValid()) co_return;
    _entered = next;
    GamePhaseStateMachine* state = StateOf(next);
    const float longest = state && HasStateAuthority() ? state->LongestTime() : 0;
    _patience = longest > 0 ? TickTimer::FromSeconds(longest) : TickTimer();
    GamePhaseChangedEvent::Trigger(next);
    if (state) co_await Finish("a phase's entry", state->Enter(Runner()));
}

void GamePhaseManager::ShowResult() {
    if (_entered == GamePhase::POTG) Enter(GamePhase::GameResult);
}

// Returns true if the match has begun while this peer is still loading the level. It must wait, because the
// phases need the level.
static bool IsLate() {
    return GameSceneManager::CurrentSceneType() == SceneType::LOADING &&
           GameSceneManager::NextSceneType() == SceneType::IN_GAME &&
           OV::CurrentPhase() != GamePhase::Loading;
}

// Returns the phase that this peer should enter next. A peer that has missed the countdown enters that first,
// because the countdown sets up the light, the music and the controls.
GamePhase GamePhaseManager::PhaseToEnter() const {
    const GamePhase now = CurrentPhase();
    const bool hasMissedStart =
        now == GamePhase::Running && PhaseChangeData->PrevPhase == GamePhase::Countdown;
    return hasMissedStart && _entered != GamePhase::Countdown ? GamePhase::Countdown : now;
}

// Enters phases until this peer has reached the latest one. Changes that arrive meanwhile are handled
// afterwards, and only the last of them counts.
Task<> GamePhaseManager::MoveToNextPhase() {
    _isMoving = true;
    // A peer can receive two changes as one. It then first enters PrevPhase, which it has missed, unless
    // NextPhase is due.
    const auto isBehind = [this] { return PhaseChangeData->PrevPhase != _entered; };
    const auto isDue = [this] { return PhaseChangeData->Timer.ExpiredOrNotRunning(); };
    while (IsValid() && PhaseChangeData->NextPhase != _entered) {
        co_await Until([&] { return !IsValid() || ((isDue() || isBehind()) && !IsLate()); });
        if (!IsValid()) break;
        const Task<> entry = Enter(PhaseToEnter());
        co_await entry;
    }
    _isMoving = false;
}

// ------------------------------------------------------------------------------------------- rounds

bool GamePhaseManager::IsLastRound() const {
    if (AgentManager::AllAgents().empty()) return false;
    const ModeType mode = GameModeManager::Instance().ModeType();
    const int alive = PlayerManager::GetAlivePlayerCount();
    return CostsLives(mode) ? alive == 1 : mode == ModeType::TimeAttack && alive == 0;
}

}  // namespace Orvanta
