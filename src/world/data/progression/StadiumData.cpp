/*
 * Translates a stadium's NameKey into its displayed name.
 */
#include "data/progression/StadiumData.h"

#include "data/localization/LocalizationManager.h"

namespace Orvanta {

std::string StadiumData::Name() const {
    return LocalizationManager::Get(NameKey);
}

}  // namespace Orvanta
