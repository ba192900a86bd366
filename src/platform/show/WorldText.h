#pragma once

#include "core/Color.h"
#include "show/Drawn.h"

namespace Orvanta {

// Writing in the world, centred on its object: the name over a runner, the seconds on a block. It stays upright and
// faces the viewer, however its object turns. It can be a picture instead.
class WorldText final : public Drawn<WorldText> {
public:
    std::string Text;
    std::string Picture;  // "icon/item_bola"; as high as a line
    Color Tint;
    float Size = 0.5f;     // height of a line, in cells
    float Width = 0;       // in cells, where lines are broken, into 4 at most; 0 never does
    bool Outlined = true;  // readable on any ground

private:
    TEMPLATE_FIELDS(Text, Picture, Tint, Size, Width, Outlined)
};

}  // namespace Orvanta
