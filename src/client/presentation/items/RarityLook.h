#pragma once

#include <string>

#include "core/Color.h"
#include "data/RarityType.h"

// How items and other things of a rarity look on screens.

namespace Orvanta {

std::string GetRarityBackgroundPath(RarityType rarity);  // returns the path of a picture, for Image::Set()
Color GetRarityColor(RarityType rarity);

}  // namespace Orvanta
