#pragma once

#include "screens/Pointer.h"
#include "screens/Screen.h"

namespace Orvanta {

// Lets the player pick a colour from an image, by pressing the image or dragging across it.
class ColorPickerUI final : public View, public HandlesPress, public HandlesDrag {
public:
    std::function<void(Color)> OnColorChanged;  // called when the pointer is released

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
