#pragma once

#include "data/localization/LocalizationManager.h"
#include "data/tables/RowKey.h"

namespace Orvanta {

// The key of a localized text that a tutorial shows.
using TextKey = RowKey<LocalizationManager::Storage, std::string>;

}  // namespace Orvanta
