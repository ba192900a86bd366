#pragma once

#include <string>
#include <string_view>

namespace Orvanta {

// Returns the path of a picture by its name: content/pictures/icon/item_bola.svg is "icon/item_bola". Returns
// an empty string if the picture is missing or invalid, and logs this once.
std::string FindPicturePath(std::string_view name);

}  // namespace Orvanta
