#pragma once

#include "show/Picture.h"

// The pictures that tables and screens name: content/pictures/icon/item_bola.svg is "icon/item_bola".
namespace Orvanta::AtlasManager {

// For Image::Set(); empty, which clears the image, if there is no such picture. The log tells of it once.
inline std::string GetSprite(std::string_view name) {
    return FindPicture(name);
}

}  // namespace Orvanta::AtlasManager
