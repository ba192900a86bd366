#pragma once

#include <string_view>

namespace Orvanta {

// Throws if the content isn't a PNG, JPEG or SVG, or if it is too large or unsafe. An SVG is unsafe if it
// refers to other files or addresses, because the game would open these on the player's device.
void CheckPicture(std::string_view content);

}  // namespace Orvanta
