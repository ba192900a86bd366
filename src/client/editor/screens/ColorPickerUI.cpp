#include "editor/screens/ColorPickerUI.h"

namespace Orvanta {

REGISTER_COMPONENT(ColorPickerUI)

void ColorPickerUI::Pick(const Pointer& pointer) {
    const Vector2 size = _colorImage.Size(), offset = pointer.Position - _colorImage.Middle();
    _pickedColor = _colorImage.ColorAt({offset.x / size.x + 0.5f, offset.y / size.y + 0.5f});
    SetPickedColor(_pickedColor);
}

}  // namespace Orvanta
