#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

enum class ProjectileShooterDirection { Two, Four };
enum class PassingTurretDataDirection { Two, Four };

// A kind of projectile shooter that maps can place.
struct ProjectileShooterData {
    int ID = Column("id");  // stored in maps
    std::string Name = Column("name");
    int EffectID = Column("effect_id").In("EffectData");  // the projectile
    int SkillID = Column("skill_id").In("Skills");        // what a hit does
    std::string MaterialBodyPath = Column("material_body_path");
    std::string MaterialPanelPath = Column("material_panel_path");
    ProjectileShooterDirection DirectionMode = Column("direction_mode");  // not used yet
};

// A kind of turret that fires through walls. The fields are the same as those of ProjectileShooterData.
struct PassingTurretData {
    int ID = Column("id");
    std::string Name = Column("name");
    int EffectID = Column("effect_id").In("EffectData");
    int SkillID = Column("skill_id").In("Skills");
    std::string MaterialPanelPath = Column("material_panel_path");
    PassingTurretDataDirection DirectionMode = Column("direction_mode");  // not used yet
};

namespace DataManager {
inline const Table<ProjectileShooterData, &ProjectileShooterData::ID> ProjectileShooterData{
    "ProjectileShooterData"};
inline const Table<PassingTurretData, &PassingTurretData::ID> PassingTurretData{"PassingTurretData"};
}  // namespace DataManager

}  // namespace Orvanta
