#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// A section of the account levels, with a name and a picture. Several consecutive levels form a stadium.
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
