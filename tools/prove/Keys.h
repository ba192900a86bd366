#pragma once

#include "Run.h"
#include "controls/InputDevice.h"

namespace Orvanta {

// Holds the keys of a step on a simulated device. For programs with a window.
inline void Hold(InputDevice& hands, const Step& step) {
    const auto hold = [&hands](Control key, bool isHeld) { isHeld ? hands.Press(key) : hands.Release(key); };
    hold("<Keyboard>/a", step.Direction < 0);
    hold("<Keyboard>/d", step.Direction > 0);
    hold("<Keyboard>/c", step.Wire);
    const auto press = [&hands](Control key) {
        hands.Release(key);
        hands.Press(key);
    };
    if (step.Jump) press("<Keyboard>/space");
    if (step.Parry) press("<Keyboard>/v");
    if (step.Item) press("<Keyboard>/z");
}

}  // namespace Orvanta
