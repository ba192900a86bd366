#pragma once

#include "assets/AssetKind.h"
#include "level/drawing/Drawing.h"
#include "level/format/UserLevelData.h"

namespace Orvanta {

// Returns the official map that a drawing describes. Throws a DrawingError if the drawing has a mistake.
UserLevelData CompileMap(const Drawing& drawing);

// A map that is drawn with characters in a text file, and compiled when it is loaded as an asset: the key
// "maps/harbour" stands for content/maps/harbour.txt. The test room uses this to show changes of a drawing at
// once.
struct DrawnMap {
    static constexpr AssetSource Source{.Extension = ".txt"};
    static DrawnMap FromFile(const AssetFile& file);

    UserLevelData Level;
};

}  // namespace Orvanta
