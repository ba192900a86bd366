#pragma once

#include <string_view>

namespace Orvanta {

// Throws if the content of a file isn't a PNG, JPEG or SVG, or if the picture is too large or unsafe. An SVG
// is unsafe if it refers to other files or addresses, because the game would open these on the player's
// device.
void CheckPicture(std::string_view content);

}  // namespace Orvanta
