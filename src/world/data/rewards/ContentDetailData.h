#pragma once

#include "data/rewards/ContentType.h"
#include "data/tables/Table.h"

namespace Orvanta {

// One thing that players can be given: gold, a certain power-up, a certain skin.
struct ContentDetailData {
    int ID = Column("content_id");  // that of the power-up, the runner or the skin, if it is one
    Orvanta::ContentType ContentType = Column("content_type");
    std::string NameKey = Column("name_key").In(Texts);
    std::string DescKey = Column("desc_key").In(Texts);
    std::string IconPath = Column("icon_path");

    std::string ContentName() const;
    std::string ContentDescription() const;
    std::string ContentTypeName() const;  // gold and gems have one in common
};

namespace DataManager {
inline const Table<ContentDetailData, &ContentDetailData::ID> ContentData{"ContentData"};
}

}  // namespace Orvanta
