#pragma once

#include <string_view>

namespace Orvanta {

// Opens a web page in the player's browser. Returns false if that fails. Also returns false if the address
// isn't http or https, since other addresses could start programs.
bool OpenInBrowser(std::string_view address);
void CopyToClipboard(std::string_view text);
// Shows a notification of the desktop, unless the game's window is active.
void ShowNotification(std::string_view title, std::string_view message);
// Asks the desktop to keep the display on until the program ends. Otherwise, the display could turn off while
// the player only uses a gamepad.
void KeepDisplayAwake();
bool HasGraphicsCard();
bool HasTouchScreen();

}  // namespace Orvanta
