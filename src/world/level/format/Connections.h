#pragma once

#include "level/format/Grid.h"

// Connections between objects of a map. `Grid`, `StartGrid` and `EndGrid` are the cells of these objects.

namespace Orvanta {

enum class RailObjectMode { Normal, Reversed };

}  // namespace Orvanta

namespace Orvanta {

// Connects an object with the rail that has its middle on the same cell, so that the object rides this rail.
struct RailConnection {
    Orvanta::Grid Grid;
    RailObjectMode Mode = RailObjectMode::Normal;
    bool IsRailStartOnTouch = false;
    MAP_MEMBERS(Grid, Mode, IsRailStartOnTouch)
};

struct PathBlockerConnection {
    Grid StartGrid, EndGrid;
    MAP_MEMBERS(StartGrid, EndGrid)
};

struct TeleportAreaConnection {
    Grid StartGrid, EndGrid;
    MAP_MEMBERS(StartGrid, EndGrid)
};

struct WaygateConnection {
    Grid StartGrid, EndGrid;
    MAP_MEMBERS(StartGrid, EndGrid)
};

}  // namespace Orvanta
