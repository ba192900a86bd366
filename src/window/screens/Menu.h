#pragma once

namespace Orvanta {

// Posted when the first menu opens and when the last one closes, so that other controls can be switched off
// in between. A menu is a screen with `takesKeys: true` in its QML file. While a menu is open, keys and
// gamepad move the focus between its items.
struct MenuEvent {
    bool IsOpen;
};

// Posted when the player wants to leave the open menu or popup, with the gamepad's button for that or by a
// click beside a popup. Escape doesn't post this event: it also works without a menu, so the client has an
// action for it.
struct MenuBackEvent {};

// Call this function first when the player wants to leave a menu. It closes what is open inside the menu: a
// dropdown list, or a text field that the player writes in. Returns false if the menu itself should close,
// because nothing was open inside or only an empty text field.
bool CloseMenuPart();

}  // namespace Orvanta
