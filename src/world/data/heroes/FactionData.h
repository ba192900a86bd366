/*
 * Declares a faction's row and the table that finds it by ID. Rows hold a text key, which
 * FactionName() resolves at each call.
 */
#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// A group of heroes.
struct FactionData {
    int ID = Column("id");
    std::string FactionNameKey = Column("faction_name_key").In(Texts);
    std::string FactionIconPath = Column("faction_icon_path");
    std::vector<int> HeroIds = Column("hero_ids").SplitAt('|').In("Heroes");

    std::string FactionName() const;
};

namespace DataManager {
inline const Table<FactionData, &FactionData::ID> FactionData{"FactionData"};
}

}  // namespace Orvanta
