#pragma once

#include "events/EventBus.h"
#include "match/phases/GamePhase.h"

namespace Orvanta {

// Posted when a phase begins on this peer.
struct GamePhaseChangedEvent {
    GamePhase Phase = GamePhase::None;

    static void Trigger(GamePhase phase) { Post(GamePhaseChangedEvent{phase}); }
};

}  // namespace Orvanta
