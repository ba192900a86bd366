#pragma once

#include "screens/touch/TouchJoystick.h"

namespace Orvanta {

// What lies under a player's thumbs.
class ThumbStick final : public TouchJoystick {};

class Thumbs final : public Screen {
public:
    Ref<ThumbStick> _stick;
    Widget _jump;
    BIND(_stick, _jump)
};

}  // namespace Orvanta
