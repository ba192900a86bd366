#pragma once

#include "events/Callbacks.h"
#include "objects/Component.h"
#include "screens/Pointer.h"

namespace Orvanta {

// Calls functions when its item is pressed, released or clicked, and repeatedly while it is held:
//
//     Game.components: [{ type: "ClickHandler", intervalTime: 0.2 }]
class ClickHandler final : public Component, public HandlesPress, public HandlesClick {
public:
    Callbacks<> PointerDown, PointerUp, PointerClick;
    Callbacks<> PointerHold;  // every `intervalTime` seconds, beginning with the press

private:
    void OnEnabled() override { _isPressed = false; }
    void OnDisabled() override { PointerUp.Call(); }
    void OnPointerDown(const Pointer& pointer) override;
    void OnPointerUp(const Pointer& pointer) override;
    void OnPointerClick(const Pointer& /*pointer*/) override { PointerClick.Call(); }
    void OnLateUpdate() override;

    float _intervalTime = 0.1f;  // seconds of real time
    TEMPLATE_FIELDS(_intervalTime)
    double _lastHoldTime = 0;  // when PointerHold was last called
    bool _isPressed = false;
};

}  // namespace Orvanta
