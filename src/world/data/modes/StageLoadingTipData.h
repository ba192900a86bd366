#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

enum class StageTheme { Prologue, FirstRun, AstraTech, Wonderland, FrenZ, Invalid };

// A tip that is shown while a stage or the map of a time attack loads: in a stage the tip for that stage,
// otherwise a random one. Players mostly run alone there, so there are no tips about races against others.
struct StageLoadingTipData {
    std::string NameKey = Column("name_key").In(Texts);
    std::string DescKey = Column("desc_key").In(Texts);
    std::string SpritePath = Column("sprite_path");
    StageTheme TopPriorityTheme = Column("top_priority_theme").Fallback(StageTheme::Invalid);
    int TopPriorityOrder = Column("top_priority_order").Fallback(0);  // the number of the stage in that theme
};

namespace DataManager {
inline const Table<StageLoadingTipData> StageLoadingTips{"StageLoadingTips"};
}

}  // namespace Orvanta
