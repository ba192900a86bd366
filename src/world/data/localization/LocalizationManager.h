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

// The texts that players read, in their language:
//
//     LocalizationManager::Get("error_network_connection")
//     Format(LocalizationManager::Get("ui_stadium_header"), stadium.Order)
namespace LocalizationManager {

inline const Table<LocalizationData, &LocalizationData::Key> Storage{"LocalizationData"};

// Before the other tables, so that a player can read what is wrong with them.
void Load();

// The game options say which language; English until then. Screens change at once.
void SelectLocale(LocaleType locale);

// A text that is missing shows as its key.
std::string Get(std::string_view key);
std::string Get(LocalizationKey key);

}  // namespace LocalizationManager
}  // namespace Orvanta
