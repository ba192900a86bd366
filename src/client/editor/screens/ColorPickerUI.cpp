#include "editor/screens/ColorPickerUI.h"

namespace Orvanta {

REGISTER_COMPONENT(ColorPickerUI)

void ColorPickerUI::Pick(const Pointer& pointer) {
    const Vector2 size = _colorImage.Size(), away = pointer.Position - _colorImage.Middle();
    _pickedColor = _colorImage.ColorAt({away.x / size.x + 0.5f, away.y / size.y + 0.5f});
    SetPickedColor(_pickedColor);
}

}  // namespace Orvanta
