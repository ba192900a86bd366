#pragma once

#include <string>

#include "core/Color.h"
#include "data/RarityType.h"

// The background picture and the colour of a rarity.

namespace Orvanta {

std::string GetRarityBackgroundPath(RarityType rarity);
Color GetRarityColor(RarityType rarity);

}  // namespace Orvanta
