#pragma once

#include "events/Callbacks.h"
#include "objects/Component.h"
#include "screens/Pointer.h"

namespace Orvanta {

// Calls callbacks when an element is pressed or clicked, even if the element isn't a button.
class HighlightTouch final : public Component, public HandlesPress, public HandlesClick {
public:
    Callbacks<> Pressed, Clicked;  // when the pointer is pressed, and when it is released on the element

private:
    void OnPointerDown(const Pointer& /*pointer*/) override { Pressed.Call(); }
    void OnPointerClick(const Pointer& /*pointer*/) override { Clicked.Call(); }
};

}  // namespace Orvanta
