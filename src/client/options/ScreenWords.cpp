#include "data/localization/LocalizationManager.h"
#include "screens/Words.h"

namespace Orvanta {

// Makes the whole text table available to QML files: `Words.btn_yes` is the text with the key btn_yes.
const WordSource texts([] {
    WordSource::Words words;
    for (const auto& [key, text] : LocalizationManager::Storage) words[key] = LocalizationManager::Get(key);
    return words;
});

}  // namespace Orvanta
