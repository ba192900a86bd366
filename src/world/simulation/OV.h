#pragma once

#include "core/GameInstance.h"
#include "core/Ref.h"
#include "match/phases/IGamePhaseManager.h"
#include "match/pools/IEffectPoolManager.h"

namespace Orvanta {
class TeamManager;
}  // namespace Orvanta

// The managers of the running session. Each puts itself here when it begins, and is none before and after:
//
//     *OV::TeamManager = this;
//     if (IGamePhaseManager* phases = OV::GamePhaseManager->Get()) ...
//
// Players and runners are registered from the start, see PlayerManager.h and AgentManager.h.
namespace Orvanta::OV {

inline const PerGame<Ref<Orvanta::TeamManager>> TeamManager;
inline const PerGame<Ref<IGamePhaseManager>> GamePhaseManager;
inline const PerGame<Ref<IEffectPoolManager>> EffectPoolManager;

// None where there is no match.
inline GamePhase CurrentPhase() {
    const IGamePhaseManager* phases = GamePhaseManager->Get();
    return phases && phases->IsValid() ? phases->CurrentPhase() : GamePhase::None;
}

}  // namespace Orvanta::OV
