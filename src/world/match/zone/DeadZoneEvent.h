#pragma once

#include "core/Vector.h"
#include "events/EventBus.h"

namespace Orvanta {

// Controls the dead zone.
struct DeadZoneEvent {
    enum class E {
        StartTimer,        // starts the zone at its full size, unless it is off; it shrinks after a while
        On,                // turns the zone on in this level and starts it
        Off,               // removes the zone; StartTimer does nothing until it is turned on again
        Stop,              // removes the zone until the next StartTimer
        StartImmediately,  // turns the zone on, and lets it shrink at once
        Shrink,            // skips 15 seconds
    };
    E EventType = E::Off;

    static void Trigger(E type) { Post(DeadZoneEvent{type}); }
};

// Posted when a runner has died while the dead zone was on.
struct DeadZoneDeathEvent {
    Vector3 Place;
};

}  // namespace Orvanta
