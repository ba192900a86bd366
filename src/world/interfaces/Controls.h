#pragma once

#include <string>
#include <string_view>

#include "core/Vector.h"
#include "interfaces/Pluggable.h"

namespace Orvanta {

// The ways to control a runner. Players choose one of them in the options.
enum class OVInputType { SIX_BUTTONS, JOYSTICK_AUTORUN, JOYSTICK, TOUCH, DIRECTION_BUTTONS };

// Returns true if the runner runs by itself, and the player only chooses the direction.
constexpr bool IsAutoRunning(OVInputType type) {
    return type != OVInputType::JOYSTICK && type != OVInputType::DIRECTION_BUTTONS;
}

// The input devices of the local player: keyboard, gamepad and on-screen controls, and the vibration of the
// gamepad. Move, ScreenStick and IsWireHeld return the current input. When the player presses a button,
// InputController::OnActionStarted is called.
class ControlInterface {
public:
    virtual ~ControlInterface() = default;
    virtual void Show() {}
    virtual void Hide() {}
    virtual void Haptic(std::string_view /*feedback*/) {}

    virtual OVInputType CurrentInputType() { return OVInputType::DIRECTION_BUTTONS; }
    virtual Vector2 Move() { return {}; }         // the direction from the keyboard or the gamepad
    virtual Vector2 ScreenStick() { return {}; }  // the direction from the on-screen stick, swipe or buttons
    virtual bool IsWireHeld() { return false; }
    // Replaces two kinds of placeholders for actions in a text. "{Wire}" becomes only the name of the key or
    // control, so "Hold {Wire}" becomes "Hold C". "{Press Jump}" becomes a whole instruction: "Press Space"
    // or "Swipe up".
    virtual std::string ReplaceActionPlaceholders(std::string text) { return text; }
    // Returns true if the controls needn't be explained any more, because the player has finished the race of
    // the tutorial.
    virtual bool AreLearned() { return false; }
};

inline const Pluggable<ControlInterface> Controls;

}  // namespace Orvanta
