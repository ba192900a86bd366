#include "editor/screens/ColorPickerUI.h"

namespace Orvanta {

REGISTER_COMPONENT(ColorPickerUI)

void ColorPickerUI::Pick(const Pointer& pointer) {
    const Vector2 size = _colorImage.Size(), offsetFromMiddle = pointer.Position - _colorImage.Middle();
    // ColorAt expects fractions of the size, counted from the lower left corner.
    _pickedColor =
        _colorImage.ColorAt({0.5f + offsetFromMiddle.x / size.x, 0.5f + offsetFromMiddle.y / size.y});
    SetPickedColor(_pickedColor);
}

}  // namespace Orvanta
