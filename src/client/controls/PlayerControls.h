/*
 * Joins two sources of input behind ControlInterface: the actions in _actions, which Move and
 * IsWireHeld read directly, and the controls on the screen, which ScreenStick reads through
 * OVInputManager. The constructor plugs the object into Controls and the destructor unplugs it, so
 * callers reach it there in between.
 */
#pragma once

#include "controls/InputSystem.h"
#include "controls/OVInputManager.h"
#include "events/EventBus.h"
#include "interfaces/Controls.h"
#include "presentation/InputPlayerActions.h"
#include "screens/Menu.h"

namespace Orvanta {

// Controls the local player's runner with keyboard, gamepad and the controls on the screen, as long as this
// object exists.
class PlayerControls final : public ControlInterface, Listeners<MenuEvent, GamepadLostEvent> {
public:
    PlayerControls();
    ~PlayerControls() override;
    // Controls is plugged into this very object, and the destructor of a copy would unplug it too
    // early.
    PlayerControls(const PlayerControls&) = delete;
    PlayerControls& operator=(const PlayerControls&) = delete;

    void Show() override;
    void Hide() override;
    void Haptic(std::string_view feedback) override;
    OVInputType CurrentInputType() override;
    Vector2 ScreenStick() override;
    Vector2 Move() override { return _actions.Move.Value(); }
    bool IsWireHeld() override { return _actions.Wire.IsPressed(); }
    std::string ReplaceActionPlaceholders(std::string text) override;
    bool AreLearned() override { return OVInputManager::Instance().AreControlsLearned(); }

private:
    void OnEvent(const MenuEvent& menu) override;
    void OnEvent(const GamepadLostEvent&) override;

    InputPlayerActions _actions;
};

}  // namespace Orvanta
