#pragma once

#include "core/GameInstance.h"
#include "core/Ref.h"
#include "match/phases/IGamePhaseManager.h"
#include "match/pools/IEffectPoolManager.h"

namespace Orvanta {
class TeamManager;
}  // namespace Orvanta

// The managers of the running session. A manager sets its own entry when it starts. The entry is null before
// that, and when the manager has been destroyed:
//
//     *OV::TeamManager = this;
//     if (IGamePhaseManager* phases = OV::GamePhaseManager->Get()) ...
//
// PlayerManager.h and AgentManager.h have the lists of players and runners.
namespace Orvanta::OV {

inline PerGameInstance<Ref<Orvanta::TeamManager>> TeamManager;
inline PerGameInstance<Ref<IGamePhaseManager>> GamePhaseManager;
inline PerGameInstance<Ref<IEffectPoolManager>> EffectPoolManager;

// Returns the phase of the match, or GamePhase::None if there is no match.
inline GamePhase CurrentPhase() {
    const IGamePhaseManager* phases = GamePhaseManager->Get();
    return phases && phases->IsValid() ? phases->CurrentPhase() : GamePhase::None;
}

}  // namespace Orvanta::OV
