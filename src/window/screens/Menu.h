#pragma once

namespace Orvanta {

// A screen whose file says `takesKeys: true` is a menu: while it is open, keys and gamepad move a frame from one thing to the
// next that can be pressed, and steer nothing else. The race hears of it here.
struct MenuEvent {
    bool IsOpen;
};

// The player wants to leave the menu, with the gamepad's button for that. On the keyboard it is Escape, in the race too.
struct MenuBackEvent {};

// Whoever hears that closes first what is open inside the menu: a list of choices, a text that is being written. False if
// there is nothing like that.
bool CloseMenuPart();

}  // namespace Orvanta
