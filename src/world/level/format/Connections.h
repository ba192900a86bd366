#pragma once

#include "level/format/Grid.h"

// What belongs together. The cells are those of the connected objects' records.

namespace Orvanta {

enum class RailObjectMode { Normal, Reversed };

}  // namespace Orvanta

namespace Orvanta {

// An object that rides a rail.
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
