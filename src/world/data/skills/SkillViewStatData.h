#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// The name, the icon and the format with which players see a parameter of a skill.
struct SkillViewStatData {
    std::string Key = Column("key");  // the name of the parameter
    // Only for the key "buffs": which of the numbers in this list players see. "hp_percent" shows the number
    // with this name. The type of a buff, such as "Stun", shows how long this buff lasts.
    std::string Value = Column("value");
    std::vector<int> TargetSkillIds = Column("target_skill_ids").In("Skills");  // empty: all skills
    std::string IconPath = Column("icon_path");
    std::string NameKey = Column("name_key").In(Texts);
    std::string ValueExpression = Column("value_expression");  // "[value] s"
    std::string LevelCompareExpression = Column("level_compare_expression");
    bool NegativeOnIncrease = Column("negative_on_increase").Default(false);  // higher values are worse

    std::string StatDataKey() const { return Value.empty() ? Key : Key + "_" + Value; }
};

namespace DataManager {
inline const Table<SkillViewStatData> SkillViewStat{"SkillViewStat"};
}

}  // namespace Orvanta
