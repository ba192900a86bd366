#pragma once

#include "controls/TouchSticks.h"

namespace Orvanta {

// Shows what a stick on the screen is for: its knob goes to one side, again and again, for as long as this is there.
class JoystickKnobGuide final : public Component {
public:
    static JoystickKnobGuide& SetTutorialGuide(const TouchAutoHideJoystick& joystick);  // to the right
    static JoystickKnobGuide& SetGuide(
        Vector2 direction, double duration, double interval, const TouchAutoHideJoystick& joystick);

private:
    void OnLateUpdate() override;

    Widget _base, _knobTransform;
    Vector2 _guideDirection;              // points on the screen
    double _duration = 0, _interval = 0;  // seconds there, and until the next time
    double _startedAt = 0;
};

}  // namespace Orvanta
