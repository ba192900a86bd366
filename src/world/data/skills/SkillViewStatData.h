#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// A parameter of skills that players are shown, and how.
struct SkillViewStatData {
    std::string Key = Column("key");      // the parameter; "buffs" is followed by
    std::string Value = Column("value");  // the type of a buff that lasts so long, or a number of its own
    std::vector<int> TargetSkillIds = Column("target_skill_ids").In("Skills");  // none: all that have it
    std::string IconPath = Column("icon_path");
    std::string NameKey = Column("name_key").In(Texts);
    std::string ValueExpression = Column("value_expression");  // "[value] s"
    std::string LevelCompareExpression = Column("level_compare_expression");
    bool NegativeOnIncrease = Column("negative_on_increase").Default(false);  // more of it is worse

    std::string StatDataKey() const { return Value.empty() ? Key : Key + "_" + Value; }
};

namespace DataManager {
inline const Table<SkillViewStatData> SkillViewStat{"SkillViewStat"};
}

}  // namespace Orvanta
