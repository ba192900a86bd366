#pragma once

#include <string>

#include "events/EventBus.h"

namespace Orvanta {

// Shows the progress of a scene load on the loading screen.
struct SceneProgressEvent {
    std::string Text;
    float Progress = 0;  // from 0 to 1

    static void Trigger(std::string text, float progress) {
        Post(SceneProgressEvent{std::move(text), progress});
    }
};

// Posted when this peer has loaded and initialized the next scene, before the loading screen closes. In a
// match, other peers may still be loading.
struct SceneInitializedEvent {};

// Posted when the loading screen has closed.
struct SceneShownEvent {
    std::string Scene;
    double Seconds = 0;  // since the switch began
};

// Posted when a scene can't be loaded. The player then returns to the lobby or to the title.
struct SceneFailedEvent {
    std::string Scene;
};

}  // namespace Orvanta
