#pragma once

#include "events/Callbacks.h"
#include "objects/Component.h"
#include "screens/Pointer.h"

namespace Orvanta {

// Lets also those things of a screen that answer no click tell when they are touched.
class HighlightTouch final : public Component, public HearsClick {
public:
    Callbacks<> Touched;

private:
    void OnPointerClick(const Pointer& /*pointer*/) override { Touched.Call(); }
};

}  // namespace Orvanta
