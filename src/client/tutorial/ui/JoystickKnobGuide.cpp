/*
 * Animates a joystick's knob to show the player the gesture. SetGuide adds the component to the
 * joystick's object and notes the start. OnLateUpdate then derives the knob's place from the
 * elapsed time alone.
 */
#include "tutorial/ui/JoystickKnobGuide.h"

#include <algorithm>
#include <cmath>

#include "core/Clock.h"

namespace Orvanta {

JoystickKnobGuide& JoystickKnobGuide::SetTutorialGuide(const TouchAutoHideJoystick& joystick) {
    constexpr Vector2 toTheRight{100, 0};
    constexpr double duration = 0.3, interval = 0.5;  // seconds
    return SetGuide(toTheRight, duration, interval, joystick);
}

JoystickKnobGuide& JoystickKnobGuide::SetGuide(
    Vector2 direction, double duration, double interval, const TouchAutoHideJoystick& joystick) {
    JoystickKnobGuide& guide = joystick.Object().Add<JoystickKnobGuide>();
    guide._knobTransform = joystick.Knob();
    guide._base = joystick.Base();
    guide._guideDirection = direction;
    guide._duration = duration;
    guide._interval = interval;
    guide._startedAt = Time().UnscaledNow();
    return guide;
}

// The animation uses real time, because the race is paused meanwhile.
void JoystickKnobGuide::OnLateUpdate() {
    // With 0.3 and 0.5 seconds, a cycle takes 0.8. At 1.0 seconds, 0.2 of the second cycle have
    // passed, so progress is 0.67; from 0.3 on it stays at 1.
    const double timeInCycle = std::fmod(Time().UnscaledNow() - _startedAt, _duration + _interval);
    const float progress = float(std::min(timeInCycle / _duration, 1.0));
    _knobTransform.SetOpacity(1);  // the joystick hides its knob while it isn't touched
    _knobTransform.SetScreenPoint(_base.Middle() + _guideDirection * progress);
}

}  // namespace Orvanta
