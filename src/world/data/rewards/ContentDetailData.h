#pragma once

#include "data/rewards/ContentType.h"
#include "data/tables/Table.h"

namespace Orvanta {

// Something that players can get, such as gold, a certain item or a certain skin.
struct ContentDetailData {
    int ID = Column("content_id");  // for items, heroes and skins, the id in their own table
    Orvanta::ContentType ContentType = Column("content_type");
    std::string NameKey = Column("name_key").In(Texts);
    std::string DescKey = Column("desc_key").In(Texts);
    std::string IconPath = Column("icon_path");

    std::string ContentName() const;
    std::string ContentDescription() const;
    std::string ContentTypeName() const;  // gold and gems share one name
};

namespace DataManager {
inline const Table<ContentDetailData, &ContentDetailData::ID> ContentData{"ContentData"};
}

}  // namespace Orvanta
