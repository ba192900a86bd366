#pragma once

#include "assets/AssetKind.h"
#include "level/drawing/Drawing.h"
#include "level/format/UserLevelData.h"

namespace Orvanta {

// The official map that a drawing describes. Throws a DrawingError for what makes no sense.
UserLevelData CompileMap(const Drawing& drawing);

// The same as an asset, which a game that runs from its sources can read anew: "maps/harbour" for content/maps/harbour.txt.
struct DrawnMap {
    static constexpr AssetSource Source{.Extension = ".txt"};
    static DrawnMap FromFile(const AssetFile& file);

    UserLevelData Level;
};

}  // namespace Orvanta
