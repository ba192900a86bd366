#pragma once

#include "controls/InputPlayerActions.h"
#include "ports/Controls.h"

namespace Orvanta {

// Steers the runner of this peer's player with keyboard, gamepad and what is on the screen, as long as it lives.
class PlayerControls final : public ControlPort {
public:
    PlayerControls();
    ~PlayerControls() override;
    PlayerControls(const PlayerControls&) = delete;
    PlayerControls& operator=(const PlayerControls&) = delete;

    void Show() override;
    void Hide() override;
    OVInputType CurrentInputType() override;
    Vector2 ScreenStick() override;
    Vector2 Move() override { return _actions.Move.Value(); }
    bool IsWireHeld() override { return _actions.Wire.IsPressed(); }

private:
    InputPlayerActions _actions;
};

}  // namespace Orvanta
