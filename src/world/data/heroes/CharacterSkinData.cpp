/*
 * Finds skins by id and builds the localized name of a skin's tier from its rarity.
 */
#include "data/heroes/CharacterSkinData.h"

#include "data/localization/LocalizationManager.h"

namespace Orvanta {

std::string CharacterSkinData::SkinTierName() const {
    return LocalizationManager::Get(Lower(Format("skin_ui_tier_{0}", RarityType)));
}

const CharacterSkinData* DataManager::GetSkin(int skinId, int heroId) {
    const auto* skins = CharacterSkinData.Find(heroId);
    // A hero who has skins, but not this one, gives null without a search of SkinData.
    return skins ? skins->Find(skinId) : SkinData.Find(skinId);
}

}  // namespace Orvanta
