#pragma once

#include "events/EventBus.h"

namespace Orvanta {

// Changes how the race camera frames the runners.
struct CameraFollowerEvent {
    enum class E { Ready, On, Off, PlayerDead, StartDeadZone };
    E EventType = E::Off;

    static void Trigger(E type) { Post(CameraFollowerEvent{type}); }
};

// Changes what the personal camera follows.
struct PersonalCameraTargetChangeEvent {
    enum class CameraTarget { Agent, FirstAgent, GoalArea };
    CameraTarget Target = CameraTarget::Agent;

    static void Trigger(CameraTarget target) { Post(PersonalCameraTargetChangeEvent{target}); }
};

}  // namespace Orvanta
