#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// A stadium, which several consecutive account levels share.
struct StadiumData {
    std::string Id = Column("id");
    int Order = Column("order").Counted();
    std::string NameKey = Column("name_key").In(Texts);
    std::string IconPath = Column("icon_path");
    std::string BannerPath = Column("banner_path");

    std::string Name() const;
};

namespace DataManager {
inline const Table<StadiumData, &StadiumData::Id> StadiumData{"StadiumData"};
}

}  // namespace Orvanta
