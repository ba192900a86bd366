#pragma once

#include "controls/InputPlayerActions.h"
#include "ports/Controls.h"

namespace Orvanta {

// Steers the runner of this peer's player with keyboard and gamepad, as long as it lives.
class PlayerControls final : public ControlPort {
public:
    PlayerControls();
    ~PlayerControls() override;
    PlayerControls(const PlayerControls&) = delete;
    PlayerControls& operator=(const PlayerControls&) = delete;

    Vector2 Move() override { return _actions.Move.Value(); }
    bool IsWireHeld() override { return _actions.Wire.IsPressed(); }

private:
    InputPlayerActions _actions;
};

}  // namespace Orvanta
