#pragma once

#include "events/EventBus.h"

namespace Orvanta {

// How the camera is to frame the race from now on.
struct CameraFollowerEvent {
    enum class E { Ready, On, Off, PlayerDead, StartDeadZone };
    E EventType = E::Off;

    static void Trigger(E type) { Post(CameraFollowerEvent{type}); }
};

// Whom a player's own camera looks at.
struct PersonalCameraTargetChangeEvent {
    enum class CameraTarget { Agent, FirstAgent, GoalArea };
    CameraTarget Target = CameraTarget::Agent;

    static void Trigger(CameraTarget target) { Post(PersonalCameraTargetChangeEvent{target}); }
};

}  // namespace Orvanta
