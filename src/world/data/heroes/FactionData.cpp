/*
 * Looks up a faction's display name in the selected language.
 */
#include "data/heroes/FactionData.h"

#include "data/localization/LocalizationManager.h"

namespace Orvanta {

std::string FactionData::FactionName() const {
    return LocalizationManager::Get(FactionNameKey);
}

}  // namespace Orvanta
