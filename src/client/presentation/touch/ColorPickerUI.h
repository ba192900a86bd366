#pragma once

#include "screens/Pointer.h"
#include "screens/Screen.h"

namespace Orvanta {

// A finger on its picture takes the colour that is there.
class ColorPickerUI final : public View, public HearsPress, public HearsDrag {
public:
    Callbacks<> OnColorChanged;
    Color PickedColor{1, 1, 1, 1};

private:
    void OnPointerDown(const Pointer& pointer) override { Pick(pointer.Position); }
    void OnDrag(const Pointer& pointer) override { Pick(pointer.Position); }
    void Pick(Vector2 touched);

    Image _colorImage;
    Widget _shown;
    BIND(_colorImage, _shown)
};

}  // namespace Orvanta
