#pragma once

#include <string_view>

// What the game asks of the player's desktop.

namespace Orvanta {

// In the player's own browser. Addresses of the web only: others could start programs. False if it can't.
bool OpenInBrowser(std::string_view address);
void CopyToClipboard(std::string_view text);
// Beside whatever the player looks at; not if that is the game.
void ShowNotification(std::string_view title, std::string_view message);
// As long as the program runs, also if the player touches nothing but a gamepad.
void KeepDisplayAwake();
bool HasGraphicsCard();
bool HasTouchScreen();

}  // namespace Orvanta
