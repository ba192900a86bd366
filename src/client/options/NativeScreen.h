#pragma once

#include "account/UserDataManager.h"
#include "controls/InputAction.h"
#include "events/EventBus.h"

namespace Orvanta {

class Stage;

// The picture as the player wants it: how large, which F11 or Alt+Enter switch too, and how good. The display stays awake.
class NativeScreen final : Listener<GameOptionsEvent> {
public:
    explicit NativeScreen(Stage* stage = nullptr);

private:
    struct ScreenActions final : InputActionMap {
        ScreenActions() : InputActionMap("Screen") {}

        InputAction FullScreen{this, "FullScreen",
            {"<Keyboard>/f11", Shortcut{"<Keyboard>/leftAlt", "<Keyboard>/enter"},
                Shortcut{"<Keyboard>/rightAlt", "<Keyboard>/enter"}}};
    };

    void OnEvent(const GameOptionsEvent&) override { Apply(); }
    void Apply() const;
    static void Switch(const InputContext&);

    Stage* _stage;
    ScreenActions _actions;
};

}  // namespace Orvanta
