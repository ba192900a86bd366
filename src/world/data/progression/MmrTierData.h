#pragma once

#include "data/maps/SoloMapData.h"
#include "data/tables/Table.h"

namespace Orvanta {

// What a player's rating is called. Bots are as good as the tier of those they race against.
struct MmrTierData {
    double OrdinalMin = Column("ordinal_min").Signed();
    double OrdinalMax = Column("ordinal_max").Signed();  // where the next one begins
    std::string NameKey = Column("name_key").In(Texts);
    std::string IconPath = Column("icon_path");
    std::string SubTierIconPath = Column("sub_tier_icon_path");
    int16_t MainTierGrade = Column("main_tier_grade");  // 1 to 5; several tiers can share one
    std::string MainTierNameKey = Column("main_tier_name_key").In(Texts);
    std::vector<StageDifficulty> MapDifficulties = Column("map_difficulties").Filled();  // of its races

    std::string Name() const;
    std::string_view GradeBgPath() const;

    // Ratings beyond the table belong to its first or last tier. It must be loaded.
    static const MmrTierData& GetTierData(double mmrOrdinal);
};

namespace DataManager {
inline const Table<MmrTierData> MmrTierData{"MmrTierData"};  // lowest first
}

}  // namespace Orvanta
