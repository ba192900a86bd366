#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

enum class SkillStateType { Normal, Combo };

// A skill of a hero, an item or a hazard. The numbers that depend on its level are in SkillLevelData.h.
struct SkillData {
    int ID = Column("id");
    int NextId = Column("next_id").In("Skills");  // the next skill of a combo
    SkillStateType StateType = Column("state_type");
    // Whether this skill starts automatically when the previous skill of its combo has cooled down.
    bool CooldownDoneAutoUse = Column("cooldown_done_auto_use");
    std::string FullNameKey = Column("fullname_key").In(Texts);
    std::string DescKey = Column("desc_key").In(Texts);
    float Length = Column("length");  // seconds that the animation lasts, and in which the effects appear
    std::vector<int> EffectIds = Column("effect_ids").In("EffectData");
    std::string AnimationName = Column("animation_name");  // the name of the animator state
    std::string IconPath = Column("icon_path");
    std::string IconColorPath = Column("icon_color_path");  // not used yet
    std::string IconFramePath = Column("icon_frame_path");  // over the whole button
    std::string IconGlowPath = Column("icon_glow_path");    // behind the icon, once the skill is ready
    std::string VideoPath = Column("video_path");           // not used yet
    // Added to the skill gauge of the runner who is hit by this skill.
    float SkillRecoveryOnHit = Column("skill_recovery_on_hit").Default(0);

    std::string FullName() const;
    std::string Desc() const;
};

namespace DataManager {
inline const Table<SkillData, &SkillData::ID> Skills{"Skills"};
}

}  // namespace Orvanta
