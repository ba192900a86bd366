#include "data/localization/LocalizationManager.h"
#include "screens/Words.h"

namespace Orvanta {

// What files of screens can name as `Words.btn_yes`: the whole text table.
const WordSource texts([] {
    WordSource::Words words;
    for (const auto& [key, text] : LocalizationManager::Storage) words[key] = LocalizationManager::Get(key);
    return words;
});

}  // namespace Orvanta
