#pragma once

#include "events/EventBus.h"

namespace Orvanta {

// Changes how the race camera frames the runners.
struct CameraFollowerEvent {
    enum class E {
        Ready,          // the countdown begins
        On,             // the round begins
        Off,            // the round has ended
        PlayerDead,     // has no effect on the camera
        StartDeadZone,  // the dead zone begins to shrink
    };
    E EventType = E::Off;

    static void Trigger(E type) { Post(CameraFollowerEvent{type}); }
};

// Changes what the personal camera follows.
struct PersonalCameraTargetChangeEvent {
    enum class CameraTarget {
        Agent,       // the local player's runner
        FirstAgent,  // has the same effect as Agent
        GoalArea,
    };
    CameraTarget Target = CameraTarget::Agent;

    static void Trigger(CameraTarget target) { Post(PersonalCameraTargetChangeEvent{target}); }
};

}  // namespace Orvanta
