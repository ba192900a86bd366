#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

enum class StageTheme { Prologue, FirstRun, AstraTech, Wonderland, FrenZ, Invalid };

// Something worth knowing, to read while a level loads: in its stage the tip for that stage, elsewhere any. A tip
// without a stage would be the only one ever shown outside of stages.
struct StageLoadingTipData {
    std::string NameKey = Column("name_key").In(Texts);
    std::string DescKey = Column("desc_key").In(Texts);
    std::string SpritePath = Column("sprite_path");
    StageTheme TopPriorityTheme = Column("top_priority_theme").Fallback(StageTheme::Invalid);
    int TopPriorityOrder = Column("top_priority_order").Fallback(0);  // the stage in that theme
};

namespace DataManager {
inline const Table<StageLoadingTipData> StageLoadingTips{"StageLoadingTips"};
}

}  // namespace Orvanta
