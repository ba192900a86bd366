#pragma once

#include "events/EventBus.h"

namespace Orvanta {

// Posted when a runner dies or reaches the goal in a test play. All runners then start again.
struct UserLevelEditorEvent {
    enum class E { Respawn, Finish };
    E EventType = E::Respawn;

    static void Trigger(E type) { Post(UserLevelEditorEvent{type}); }
};

}  // namespace Orvanta
