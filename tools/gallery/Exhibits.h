#pragma once

#include <functional>
#include <string>
#include <vector>

namespace Orvanta {

// Something that the gallery shows, in an empty scene.
struct Exhibit {
    std::string Name;
    std::function<void()> Show;
    float Seconds = 0.3f;  // until it looks its best
    enum { Model, Widget, Screen } Kind = Model;
};

// Every model, style of tiles, widget and screen that there is a file for, and the demo.
std::vector<Exhibit> AllExhibits();

}  // namespace Orvanta
