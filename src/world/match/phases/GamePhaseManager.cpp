#include "match/phases/GamePhaseManager.h"

#include <algorithm>

#include "match/GameModeManager.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "simulation/OV.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(GamePhaseManager)

void GamePhaseManager::Spawned() {
    if (HasStateAuthority()) {
        PhaseChangeData = {};
        CurrentRound = 1;
    }
    *OV::GamePhaseManager = this;
}

GamePhase GamePhaseManager::CurrentPhase() const {
    const PhaseChangeStruct change = PhaseChangeData;
    return change.Timer.ExpiredOrNotRunning() ? change.NextPhase : change.PrevPhase;
}

void GamePhaseManager::ChangeState(GamePhase phase, TickTimer timer) {
    if (IsSpawned() && HasStateAuthority()) PhaseChangeData = {CurrentPhase(), phase, timer};
}

void GamePhaseManager::ChangeState(GamePhase phase, float delayInSeconds) {
    ChangeState(phase, TickTimer::FromSeconds(delayInSeconds));
}

Task<> GamePhaseManager::MoveToNextPhase() {
    co_await NextFrame();
    const auto isDue = [this] { return !IsValid() || PhaseChangeData->Timer.ExpiredOrNotRunning(); };
    if (!isDue()) co_await Until(isDue);
    if (IsValid()) GamePhaseChangedEvent::Trigger(PhaseChangeData->NextPhase);
}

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
