#pragma once

#include <string>
#include <string_view>

namespace Orvanta {

// The file of a picture by its name: content/pictures/icon/item_bola.svg is "icon/item_bola". Empty if there is none; the log
// tells of it once.
std::string FindPicture(std::string_view name);

}  // namespace Orvanta
