#pragma once

#include "screens/Pointer.h"
#include "screens/Screen.h"
#include "tasks/Routine.h"

namespace Orvanta {

// Base class of tips that change every few seconds. A press shows the next tip at once.
class ChangingTip : public View, public HandlesClick {
    void OnEnabled() override { Restart(); }
    void OnDisabled() override { _changes.Stop(); }
    void OnPointerClick(const Pointer& /*pointer*/) override { Restart(); }
    void Restart();
    Routine ChangeRegularly();
    virtual void ShowNext() = 0;

    Routine _changes;
    float _tipChangeDelaySec = 3;
    TEMPLATE_FIELDS(_tipChangeDelaySec)
};

}  // namespace Orvanta
