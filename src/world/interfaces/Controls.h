#pragma once

#include <string>
#include <string_view>

#include "core/Vector.h"
#include "interfaces/Pluggable.h"

namespace Orvanta {

// How a player steers, as chosen in the options.
enum class OVInputType { SIX_BUTTONS, JOYSTICK_AUTORUN, JOYSTICK, TOUCH, DIRECTION_BUTTONS };

// The runner runs by himself, and the player only says which way.
constexpr bool IsAutoRunning(OVInputType type) {
    return type != OVInputType::JOYSTICK && type != OVInputType::DIRECTION_BUTTONS;
}

// The keys, the gamepad and the on-screen controls, and what the player's hands feel. Here is what they
// hold; what they press goes to InputController::OnActionStarted.
class ControlInterface {
public:
    virtual ~ControlInterface() = default;
    virtual void Show() {}
    virtual void Hide() {}
    virtual void Haptic(std::string_view /*feedback*/) {}

    virtual OVInputType CurrentInputType() { return OVInputType::DIRECTION_BUTTONS; }
    virtual Vector2 Move() { return {}; }         // by keys or gamepad
    virtual Vector2 ScreenStick() { return {}; }  // what is touched to steer: a stick, a swipe, two buttons
    virtual bool IsWireHeld() { return false; }
    // "Hold {Wire}" with what the player presses for it, and "{Press Jump}" as "Press Space" or "Swipe up". The names are those
    // of the player's actions.
    virtual std::string NameKeys(std::string text) { return text; }
    virtual bool AreLearned() { return false; }  // to the end of a first race: nobody explains them again
};

inline const Pluggable<ControlInterface> Controls;

}  // namespace Orvanta
