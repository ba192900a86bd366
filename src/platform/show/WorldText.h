#pragma once

#include "core/Color.h"
#include "show/Drawn.h"

namespace Orvanta {

// Draws a text in the world, centred on its object, such as the name above a runner. It stays upright and
// faces the camera, whatever the object's rotation. It can show a picture instead.
class WorldText final : public Drawn<WorldText> {
public:
    std::string Text;
    std::string Picture;  // a name for FindPicturePath; the picture is as high as a line
    Color Tint;
    float Size = 0.5f;  // the height of a line, in cells
    float Width = 0;  // the maximum width in cells: longer text is wrapped into up to 4 lines; 0 never wraps
    bool Outlined = true;  // makes the text readable on any background

private:
    TEMPLATE_FIELDS(Text, Picture, Tint, Size, Width, Outlined)
};

}  // namespace Orvanta
