#pragma once

#include "core/Vector.h"
#include "events/EventBus.h"
#include "network/PlayerRef.h"

namespace Orvanta {

// The match is decided: the camera goes to the winner, or back.
struct CameraPOTGEvent {
    enum class E { On, Off };
    E EventType = E::Off;
    Vector3 WinnerTargetPosition;
    PlayerRef WinnerAgent;

    static void Trigger(E type, Vector3 winnerPosition = {}, PlayerRef winner = {}) {
        Post(CameraPOTGEvent{type, winnerPosition, winner});
    }
};

}  // namespace Orvanta
