#pragma once

#include <functional>
#include <string_view>

#include "core/Json.h"
#include "interfaces/Pluggable.h"
#include "tasks/Task.h"

namespace Orvanta {

// The screens, as far as rules open them: by name, with plain records.
class ScreenInterface {
public:
    virtual ~ScreenInterface() = default;
    // Messages wait for each other; a forced one drops those that still wait.
    virtual void Announce(
        std::string_view /*message*/, std::function<void()> /*onClosed*/ = {}, bool /*forced*/ = false) {}
    // Where nobody can be asked, the answer is yes.
    virtual void Ask(std::string_view /*question*/, std::function<void()> onYes) { onYes(); }
    // Gets those of a scene ready while it loads. Before, the last one's go.
    virtual Task<> Load(std::string /*scene*/) { return {}; }
    virtual void Open(std::string_view /*screen*/, const Json& /*record*/) {}
    virtual void Close(std::string_view /*screen*/) {}

    // Seconds that the start countdown shows; the race begins after them on every peer.
    virtual float CountdownFrom() { return 3; }
};

inline const Pluggable<ScreenInterface> Screens;

}  // namespace Orvanta
