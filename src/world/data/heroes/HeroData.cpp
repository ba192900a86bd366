/*
 * Turns the text keys in a hero's row into texts at each call, so the results follow the selected
 * language.
 */
#include "data/heroes/HeroData.h"

#include "data/localization/LocalizationManager.h"

namespace Orvanta {

std::string HeroData::FullName() const {
    return LocalizationManager::Get(FullNameKey);
}
std::string HeroData::Nickname() const {
    return LocalizationManager::Get(NicknameKey);
}
std::string HeroData::Desc() const {
    return LocalizationManager::Get(DescKey);
}

}  // namespace Orvanta
