#pragma once

#include "events/EventBus.h"

namespace Orvanta {

// The runner of a test play is dead, or at the goal. It has no end: all are put back.
struct UserLevelEditorEvent {
    enum class E { Respawn, Finish };
    E EventType = E::Respawn;

    static void Trigger(E type) { Post(UserLevelEditorEvent{type}); }
};

}  // namespace Orvanta
