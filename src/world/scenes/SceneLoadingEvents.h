#pragma once

#include <string>

#include "events/EventBus.h"

namespace Orvanta {

// How far the next scene is, for the loading screen.
struct SceneProgressEvent {
    std::string Text;
    float Share = 0;  // 1 is all

    static void Trigger(std::string text, float share) { Post(SceneProgressEvent{std::move(text), share}); }
};

// A switch has come to its scene. In a match, others may still be loading.
struct EverySceneLoadedEvent {};

// The loading screen has gone.
struct SceneShownEvent {
    std::string Scene;
    double Seconds = 0;  // since somebody asked for it
};

// A switch has failed, and leads back.
struct SceneFailedEvent {
    std::string Scene;
};

}  // namespace Orvanta
