#pragma once

#include "account/UserDataManager.h"
#include "controls/InputAction.h"
#include "events/EventBus.h"

namespace Orvanta {

class Stage;

// Applies the player's settings for full screen and picture quality to the window. F11 and Alt+Enter switch
// between full screen and a window. Keeps the display awake.
class NativeScreen final : Listener<GameOptionsEvent> {
public:
    explicit NativeScreen(Stage* stage = nullptr);  // without a stage, ignores the picture quality

private:
    struct ScreenActions final : InputActionMap {
        ScreenActions() : InputActionMap("Screen") {}

        InputAction FullScreen{this, "FullScreen",
            {"<Keyboard>/f11", Shortcut{"<Keyboard>/leftAlt", "<Keyboard>/enter"},
                Shortcut{"<Keyboard>/rightAlt", "<Keyboard>/enter"}}};
    };

    void OnEvent(const GameOptionsEvent&) override { Apply(); }
    void Apply() const;
    static void ToggleFullScreen(const InputContext&);

    Stage* _stage;
    ScreenActions _actions;
};

}  // namespace Orvanta
