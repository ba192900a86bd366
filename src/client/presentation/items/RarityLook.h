#pragma once

#include <string>

#include "core/Color.h"
#include "data/RarityType.h"

// How rare an item is, seen at a glance.

namespace Orvanta {

std::string GetRarityBackgroundPath(RarityType rarity);
Color GetRarityColor(RarityType rarity);

}  // namespace Orvanta
