#pragma once

#include "data/localization/LocalizationKey.h"
#include "data/tables/Table.h"

namespace Orvanta {

enum class LocaleType { None, EN_US, KO_KR };

struct LocalizationData {
    std::string Key = Column("key");
    std::string EN_US = Column("en_us").Filled();
    std::string KO_KR = Column("ko_kr").Filled();

    const std::string& Get(LocaleType locale) const { return locale == LocaleType::KO_KR ? KO_KR : EN_US; }
};

// Returns the texts for players in the selected language:
//
//     LocalizationManager::Get("error_network_connection")
//     Format(LocalizationManager::Get("ui_stadium_header"), stadium.Order)
namespace LocalizationManager {

inline const Table<LocalizationData, &LocalizationData::Key> Storage{"LocalizationData"};

// Loads only the texts. DataManager::Load() loads them with all other tables.
void Load();

// Selects the language and posts a LanguageEvent, so that screens update their texts. The default is English.
void SelectLocale(LocaleType locale);

// Return the text for a key, or the key if there is no such text.
std::string Get(std::string_view key);
std::string Get(LocalizationKey key);

}  // namespace LocalizationManager
}  // namespace Orvanta
