/*
 * Numbers the rarities from 1, so 0 is no rarity.
 */
#pragma once

namespace Orvanta {

enum class RarityType { Common = 1, Rare, Epic, Legendary, Mythic };

}  // namespace Orvanta
