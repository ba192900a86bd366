#pragma once

#include "events/Callbacks.h"
#include "objects/Component.h"
#include "screens/Pointer.h"

namespace Orvanta {

// Lets also those things of a screen that answer no click tell when they are touched.
class HighlightTouch final : public Component, public HearsPress, public HearsClick {
public:
    Callbacks<> Pressed, Touched;  // by a finger that goes down, and that has left it again

private:
    void OnPointerDown(const Pointer& /*pointer*/) override { Pressed.Call(); }
    void OnPointerClick(const Pointer& /*pointer*/) override { Touched.Call(); }
};

}  // namespace Orvanta
