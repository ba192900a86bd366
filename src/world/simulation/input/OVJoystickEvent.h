#pragma once

#include "core/Vector.h"
#include "events/EventBus.h"
#include "network/PlayerRef.h"

namespace Orvanta {

enum class OVJoystickType { Target, Skill };
enum class OVJoystickEventType { Press, Release, Drag };

// Posted while the player aims with a stick on the screen.
struct OVJoystickEvent {
    OVJoystickType JoystickType = OVJoystickType::Target;
    OVJoystickEventType EventType = OVJoystickEventType::Press;
    Vector2 Value;  // up to 1 in each direction
    PlayerRef Owner;
    bool ShouldCancel = false;

    static void Trigger(OVJoystickType joystick, OVJoystickEventType type, Vector2 value, PlayerRef owner,
        bool shouldCancel) {
        Post(OVJoystickEvent{joystick, type, value, owner, shouldCancel});
    }
};

}  // namespace Orvanta
