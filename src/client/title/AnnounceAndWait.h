#pragma once

#include <string_view>

#include "interfaces/Screens.h"
#include "tasks/TaskSource.h"

namespace Orvanta {

// Shows a message to the player. The task is done when the player has closed the message. `replacesOthers`
// removes earlier messages that the player hasn't closed yet.
inline Task<> AnnounceAndWait(std::string_view message, bool replacesOthers = false) {
    const TaskSource<> closed;
    Screens->Announce(
        message, [closed] { closed.Complete(); }, replacesOthers);
    return closed;
}

}  // namespace Orvanta
