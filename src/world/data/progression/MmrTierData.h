#pragma once

#include "data/maps/SoloMapData.h"
#include "data/tables/Table.h"

namespace Orvanta {

// A tier, which is a range of ratings with a name and an icon.
struct MmrTierData {
    double OrdinalMin = Column("ordinal_min").Signed();  // the lowest rating of the tier
    double OrdinalMax = Column("ordinal_max").Signed();  // exclusive: the next tier begins here
    std::string NameKey = Column("name_key").In(Texts);
    std::string IconPath = Column("icon_path");
    std::string SubTierIconPath = Column("sub_tier_icon_path");
    int16_t MainTierGrade = Column("main_tier_grade");  // 1 to 5; several tiers can share one
    std::string MainTierNameKey = Column("main_tier_name_key").In(Texts);
    std::vector<StageDifficulty> MapDifficulties = Column("map_difficulties").Filled();  // for race maps

    std::string Name() const;
    std::string_view GradeBgPath() const;

    // Returns the tier of a rating. Ratings outside of the table belong to its first or last tier. The table
    // must be loaded.
    static const MmrTierData& GetTierData(double mmrOrdinal);
};

namespace DataManager {
inline const Table<MmrTierData> MmrTierData{"MmrTierData"};  // lowest first
}

}  // namespace Orvanta
