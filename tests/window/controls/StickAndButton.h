#pragma once

#include "screens/touch/TouchJoystick.h"

namespace Orvanta {

class TestStick final : public TouchJoystick {};

// A screen with a stick and a button for touches.
class StickAndButton final : public Screen {
public:
    Ref<TestStick> _stick;
    Widget _jump;
    BIND(_stick, _jump)
};

}  // namespace Orvanta
