#pragma once

#include "controls/TouchSticks.h"

namespace Orvanta {

// Shows how to use a joystick on the screen: its knob moves to one side, again and again, until this
// component is removed.
class JoystickKnobGuide final : public Component {
public:
    static JoystickKnobGuide& SetTutorialGuide(const TouchAutoHideJoystick& joystick);  // to the right
    static JoystickKnobGuide& SetGuide(
        Vector2 direction, double duration, double interval, const TouchAutoHideJoystick& joystick);

private:
    void OnLateUpdate() override;

    Widget _base, _knobTransform;
    Vector2 _guideDirection;              // points on the screen
    double _duration = 0, _interval = 0;  // seconds of the movement, and of the pause after it
    double _startedAt = 0;
};

}  // namespace Orvanta
