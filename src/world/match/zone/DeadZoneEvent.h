#pragma once

#include "core/Vector.h"
#include "events/EventBus.h"

namespace Orvanta {

// What the phases and the tutorial want of the dead zone.
struct DeadZoneEvent {
    enum class E {
        StartTimer,        // begins anew and will close in after a while
        On,                // the same, and shows itself
        Off,               // gone, and harms nobody
        Stop,              // begins anew, without closing in
        StartImmediately,  // closes in at once
        Shrink,            // jumps on by 15 seconds
    };
    E EventType = E::Off;

    static void Trigger(E type) { Post(DeadZoneEvent{type}); }
};

// Somebody has died here while there was a dead zone.
struct DeadZoneDeathEvent {
    Vector3 Place;
};

}  // namespace Orvanta
