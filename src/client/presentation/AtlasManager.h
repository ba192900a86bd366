#pragma once

#include "show/Picture.h"

// Finds pictures by the names that tables and screens use: "icon/item_bola" is
// content/pictures/icon/item_bola.svg.
namespace Orvanta::AtlasManager {

// Returns the path of the picture's file, for Image::Set(). If there is no such picture, logs that once and
// returns an empty text, which clears the image.
inline std::string GetSprite(std::string_view name) {
    return FindPicturePath(name);
}

}  // namespace Orvanta::AtlasManager
