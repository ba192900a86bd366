/*
 * Turns a touched point into a colour of the picture and reports it to the listeners.
 */
#include "presentation/touch/ColorPickerUI.h"

#include <algorithm>

namespace Orvanta {

REGISTER_COMPONENT(ColorPickerUI)

void ColorPickerUI::Pick(Vector2 touched) {
    const Vector2 size = _colorImage.Size();
    const Vector2 fromMiddle = _colorImage.ToLocal(touched) - _colorImage.ToLocal(_colorImage.Middle());
    // 50 units right of the middle of a 200-unit-wide picture gives 50 / 200 + 0.5 = 0.75; drags
    // past the edge stop at 0 or 1.
    const Vector2 share{std::clamp(fromMiddle.x / size.x + 0.5f, 0.f, 1.f),
        std::clamp(fromMiddle.y / size.y + 0.5f, 0.f, 1.f)};
    PickedColor = _colorImage.ColorAt(share);
    PickedColor.a = 1;
    _shown.SetColor(PickedColor);
    OnColorChanged.Call();
}

}  // namespace Orvanta
