#pragma once

#include <string>

#include "core/Color.h"
#include "data/RarityType.h"

// The colours and backgrounds that show how rare an item is.

namespace Orvanta {

std::string GetRarityBackgroundPath(RarityType rarity);  // returns the path of a picture, for Image::Set()
Color GetRarityColor(RarityType rarity);

}  // namespace Orvanta
