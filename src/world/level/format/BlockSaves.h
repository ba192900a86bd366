#pragma once

#include "level/format/Grid.h"

// The ground of a map. An ID is a place in the theme's list of styles, or a decoration's id.

namespace Orvanta {

enum class TileBlockType {
    NONE = -1,
    Block,
    RampLeft,   // rises to the right: /
    RampRight,  // rises to the left: \.
    EaveLeft,   // a ramp upside down, along \.
    EaveRight,  // along /
};

}  // namespace Orvanta

namespace Orvanta {

enum class ClimbDirection { None = -1, Left, Right };

struct TileSave {
    int32_t ID = 0;
    Orvanta::Grid Grid;
    TileBlockType TileType = TileBlockType::Block;
    MAP_MEMBERS(ID, Grid, TileType)
};

// Only groups tiles, 25 x 20 cells each: a tile's Grid is a cell of the map.
struct ChunkSave {
    Grid ChunkGrid;
    std::vector<TileSave> TileSaves;
    MAP_MEMBERS(ChunkGrid, TileSaves)
};

struct WireSave {
    int32_t ID = 0;
    Orvanta::Grid Grid;
    MAP_MEMBERS(ID, Grid)
};

struct ClimbSave {
    int32_t ID = 0;
    Orvanta::Grid Grid;
    ClimbDirection Direction = ClimbDirection::Left;
    MAP_MEMBERS(ID, Grid, Direction)
};

struct DecorationSave {
    int32_t ID = 0;
    Orvanta::Grid Grid;
    float Angle = 0;
    MAP_MEMBERS(ID, Grid, Angle)
};

}  // namespace Orvanta
