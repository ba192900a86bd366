#pragma once

#include "controls/InputAction.h"

namespace Orvanta {

// Lets the game fill the display: F11 or Alt+Enter switch it, and the next start remembers. The display stays awake.
class NativeScreen final {
public:
    NativeScreen();

private:
    struct ScreenActions final : InputActionMap {
        ScreenActions() : InputActionMap("Screen") {}

        InputAction FullScreen{this, "FullScreen",
            {"<Keyboard>/f11", Shortcut{"<Keyboard>/leftAlt", "<Keyboard>/enter"},
                Shortcut{"<Keyboard>/rightAlt", "<Keyboard>/enter"}}};
    };

    static void Switch(const InputContext&);

    ScreenActions _actions;
};

}  // namespace Orvanta
