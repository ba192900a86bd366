#pragma once

#include "Drawing.h"
#include "level/format/UserLevelData.h"

namespace Orvanta {

// The official map that a drawing describes. Throws a DrawingError for what makes no sense.
UserLevelData CompileMap(const Drawing& drawing);

// A picture of it in flat colours, as PNG.
std::string DrawThumbnail(const UserLevelData& map);

}  // namespace Orvanta
