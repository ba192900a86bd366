#pragma once

namespace Orvanta {

// Posted when the first menu opens and when the last one closes. While a menu is open, keys and gamepad move
// the focus between its items, so other controls must be switched off. Most menus are screens with
// `takesKeys: true` in their QML file.
struct MenuEvent {
    bool IsOpen;
};

// Posted when the player presses the gamepad's button for leaving menus, or clicks beside a popup. Not posted
// for Escape: the client has its own action for this key, because it also works while no menu is open.
struct MenuBackEvent {};

// Call this function first when the player wants to leave a menu. It closes what is open inside the menu,
// such as a dropdown list, the menu of a card, or a text field that the player writes in. Returns false if
// the menu itself should close too. This is the case if nothing was open inside it, or only an empty text
// field.
bool CloseOpenPartOfMenu();

}  // namespace Orvanta
