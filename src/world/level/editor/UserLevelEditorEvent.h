#pragma once

#include "events/EventBus.h"

namespace Orvanta {

// The runner of a test play is dead; the editor puts him back.
struct UserLevelEditorEvent {
    enum class E { Respawn };
    E EventType = E::Respawn;

    static void Trigger(E type) { Post(UserLevelEditorEvent{type}); }
};

}  // namespace Orvanta
