#include "match/phases/GamePhaseManager.h"

#include "core/Log.h"
#include "foundations/DebugPrint.h"
#include "match/GameModeManager.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "match/phases/GamePhaseStateMachine.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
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

// Asking twice for the same phase is asking once.
void GamePhaseManager::ChangeState(GamePhase phase, TickTimer timer) {
    if (!IsSpawned() || !HasStateAuthority() || PhaseChangeData->NextPhase == phase) return;
    DebugPrint::Log("GamePhaseManager", "{0} follows {1}", phase, CurrentPhase());
    PhaseChangeData = {CurrentPhase(), phase, timer};
}

void GamePhaseManager::ChangeState(GamePhase phase, float delayInSeconds) {
    ChangeState(phase, TickTimer::FromSeconds(delayInSeconds));
}

void GamePhaseManager::Tick() {
    if (_isMoving || PhaseChangeData->NextPhase != _entered) return;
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

// An error in one phase must not keep the match in it.
static Task<> Finish(const char* what, Task<> step) {
    try {
        co_await step;
    } catch (...) {
        LogCurrentException(what);
    }
}

// Changes that come meanwhile wait for their turn, and only the newest of them counts.
Task<> GamePhaseManager::MoveToNextPhase() {
    _isMoving = true;
    // Two changes may reach a peer as one. The phase between them is still on until the second is due.
    const auto isBehind = [this] { return PhaseChangeData->PrevPhase != _entered; };
    const auto isDue = [this] { return PhaseChangeData->Timer.ExpiredOrNotRunning(); };
    while (IsValid() && PhaseChangeData->NextPhase != _entered) {
        co_await Until([&] { return !IsValid() || isDue() || isBehind(); });
        if (!IsValid()) break;
        const GamePhase next = CurrentPhase();
        if (GamePhaseStateMachine* state = StateOf(_entered))
            co_await Finish("a phase's exit failed", state->Exit(Runner()));
        if (!IsValid()) break;
        _entered = next;
        GamePhaseChangedEvent::Trigger(next);
        if (GamePhaseStateMachine* state = StateOf(next))
            co_await Finish("a phase's entry failed", state->Enter(Runner()));
    }
    _isMoving = false;
}

// ------------------------------------------------------------------------------------------- rounds

bool GamePhaseManager::IsLastRound() const {
    if (AgentManager::AllAgents().empty()) return false;
    switch (GameModeManager::Instance().ModeType()) {
        case ModeType::Main:
        case ModeType::FallingSky:
            return PlayerManager::GetAlivePlayerCount() == 1;
        case ModeType::TimeAttack:
            return PlayerManager::GetAlivePlayerCount() == 0;
        default:
            return false;
    }
}

}  // namespace Orvanta
