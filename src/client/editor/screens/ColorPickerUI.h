#pragma once

#include "screens/Pointer.h"
#include "screens/Screen.h"

namespace Orvanta {

// A field of all colours. Whoever presses on it, or draws across it, has the one below the finger.
class ColorPickerUI final : public View, public HearsPress, public HearsDrag {
public:
    std::function<void(Color)> OnColorChanged;  // when the finger lets go

    void SetPickedColor(Color color) const { _pickedColorImage.SetColor(color); }

private:
    void OnPointerDown(const Pointer& pointer) override { Pick(pointer); }
    void OnDrag(const Pointer& pointer) override { Pick(pointer); }
    void OnPointerUp(const Pointer& /*pointer*/) override { OnColorChanged(_pickedColor); }
    void Pick(const Pointer& pointer);

    Color _pickedColor;

    Image _colorImage;
    Widget _pickedColorImage;
    BIND(_colorImage, _pickedColorImage)
};

}  // namespace Orvanta
