/*
 * Turns a rarity into a background sprite path and a frame colour.
 */
#include "presentation/items/RarityLook.h"

#include "core/Text.h"
#include "data/items/ItemData.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

std::string GetRarityBackgroundPath(RarityType rarity) {
    return AtlasManager::GetSprite(Lower(Format("slot_bg_{0}", rarity)));
}

Color GetRarityColor(RarityType rarity) {
    // Falls back to {0, 0, 0, 1} if the text yields no colour.
    return ColorFromText(DataManager::ItemRarityData[rarity].ColorHexCode).value_or(Color{0, 0, 0, 1});
}

}  // namespace Orvanta
