#pragma once

#include <functional>
#include <string_view>

#include "core/Json.h"
#include "interfaces/Pluggable.h"
#include "tasks/Task.h"

namespace Orvanta {

// Lets the code of races open the client's screens by their class names. The data for a screen is JSON.
class ScreenInterface {
public:
    virtual ~ScreenInterface() = default;
    // Shows a message after the player has closed the earlier ones, or at once if `replacesOthers` is true.
    virtual void Announce(std::string_view /*message*/, std::function<void()> /*onClosed*/ = {},
        bool /*replacesOthers*/ = false) {}
    // Asks the player a question, and calls `onYes` if the answer is yes. The default implementation calls it
    // immediately.
    virtual void Ask(std::string_view /*question*/, std::function<void()> onYes) { onYes(); }
    // Removes the screens of the last scene, and creates those of the scene that is loading.
    virtual Task<> Load(std::string /*scene*/) { return {}; }
    virtual void Open(std::string_view /*screen*/, const Json& /*record*/) {}
    virtual void Close(std::string_view /*screen*/) {}

    // Returns the length of the countdown to the start of a round, in seconds.
    virtual float CountdownFrom() { return 3; }
};

inline const Pluggable<ScreenInterface> Screens;

}  // namespace Orvanta
