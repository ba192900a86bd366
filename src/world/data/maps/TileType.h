/*
 * Lists the kinds of tile; NONE is -1, so Block starts at 0.
 */
#pragma once

namespace Orvanta {

enum class TileType { NONE = -1, Block, Ramp, Climb, Wire, Eave };

}  // namespace Orvanta
