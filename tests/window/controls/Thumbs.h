#pragma once

#include "screens/touch/TouchJoystick.h"

namespace Orvanta {

// A screen with a stick and a button for touches.
class ThumbStick final : public TouchJoystick {};

class Thumbs final : public Screen {
public:
    Ref<ThumbStick> _stick;
    Widget _jump;
    BIND(_stick, _jump)
};

}  // namespace Orvanta
