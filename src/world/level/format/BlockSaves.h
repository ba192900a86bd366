#pragma once

#include "level/format/Grid.h"

// The records of a map's ground and decorations. The ID of a piece of ground is the index of its style in the
// theme's list of styles for tiles, wires or climbable walls. The ID of a decoration is that of its
// DecorationData.

namespace Orvanta {

enum class TileBlockType {
    NONE = -1,
    Block,
    RampLeft,   // rises to the right: /
    RampRight,  // rises to the left: \.
    EaveLeft,   // a ceiling with the slope of \.
    EaveRight,  // a ceiling with the slope of /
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

// The tiles in an area of 25 x 20 cells. The Grid of a tile is its cell in the whole map, not in the chunk.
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
