#pragma once

#include "core/Vector.h"
#include "events/EventBus.h"
#include "network/PlayerRef.h"

namespace Orvanta {

// Posted with On when the match is decided, to move the camera to the winner for the "play of the game". Off
// isn't used yet.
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
