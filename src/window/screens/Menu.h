#pragma once

namespace Orvanta {

// A screen with `takesKeys: true` in its QML file is a menu. While one is open, keys and gamepad move the
// focus between its items. This event is posted when the first menu opens and when the last one closes, so
// that other controls can be switched off in between.
struct MenuEvent {
    bool IsOpen;
};

// The player wants to leave the open menu or popup: by the gamepad's button for that, or by a click beside a
// popup. Escape isn't reported here: the client has an action for it, since it also works without a menu.
struct MenuBackEvent {};

// Closes what is open inside the menu: a dropdown list, or a text field that the player writes in. Call it
// first when the player wants to leave a menu. Returns false if there was nothing, or only an empty field, so
// that the menu itself can close.
bool CloseMenuPart();

}  // namespace Orvanta
