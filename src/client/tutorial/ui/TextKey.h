#pragma once

#include "data/localization/LocalizationManager.h"
#include "data/tables/RowKey.h"

namespace Orvanta {

// What a tutorial says, in the player's language.
using TextKey = RowKey<LocalizationManager::Storage, std::string>;

}  // namespace Orvanta
