#pragma once

#include <string>
#include <string_view>

// The pictures that tables and screens name: content/pictures/icon/item_bola.svg is "icon/item_bola".
namespace Orvanta::AtlasManager {

// For Image::Set(); empty, which clears the image, if there is no such picture. The log tells of it once.
std::string GetSprite(std::string_view name);

}  // namespace Orvanta::AtlasManager
