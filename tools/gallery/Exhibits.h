#pragma once

#include <functional>
#include <string>
#include <vector>

namespace Orvanta {

// Something that the gallery shows. `Show` is called in an empty scene.
struct Exhibit {
    std::string Name;
    std::function<void()> Show;
    float Seconds = 0.3f;  // seconds until the picture is taken
    enum { Model, Widget, Screen } Kind = Model;
};

// Returns every model, tile style, widget and screen of the game, and the demo.
std::vector<Exhibit> AllExhibits();

}  // namespace Orvanta
