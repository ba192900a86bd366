#pragma once

#include "core/Vector.h"
#include "data/tables/Table.h"

namespace Orvanta {

// Whom an effect picks by itself when it is used.
enum class AimType { Nobody, Leader, NearestAhead };

// Something that skills, items and level objects put into the world, to be seen or to hit.
struct EffectData {
    int ID = Column("id");
    std::string EffectPath = Column("effect_path");  // its template
    std::string ParentName = Column("parent_name");  // the part of the owner that it stays on; empty: none
    float DelayTime = Column("delay_time");          // seconds after the skill began
    float LifeTime = Column("lifetime");
    Vector3 Position = Column("position");  // from the owner, who looks along x
    Vector3 Scale = Column("scale");
    Vector3 Rotation = Column("rotation");
    Vector3 Size = Column("size");  // of what it hits; x is the diameter of a sphere
    float MoveSpeed = Column("move_speed");
    Vector3 MoveDirection = Column("move_direction");
    bool FollowRootRotation = Column("follow_root_rotation").Default(true);  // turns with whom it hangs on
    bool RotateByParentVelocity = Column("rotate_by_parent_velocity").Default(false);
    bool IgnoreOwner = Column("ignore_owner");
    int EndEffectId = Column("end_effect_id").In("EffectData");
    int HitEffectId = Column("hit_effect_id").In("EffectData");
    int StartUIEffectId = Column("start_ui_effect_id").Default(-1).In("EffectUIData");  // stays with it
    int HitUIEffectId = Column("hit_ui_effect_id").Default(-1).In("EffectUIData");
    int EndUIEffectId = Column("end_ui_effect_id").Default(-1).In("EffectUIData");
    int StartSoundId = Column("start_sound_id").Default(-1).In("Sounds");
    int HitSoundId = Column("hit_sound_id").Default(-1).In("Sounds");
    int EndSoundId = Column("end_sound_id").Default(-1).In("Sounds");
    int IdleSoundId = Column("idle_sound_id").Default(-1).In("Sounds");  // a loop, for as long as it is there
    AimType Aim = Column("aims_at").Default(AimType::Nobody);
    bool IgnoreGround = Column("ignore_ground");  // else touching it counts as a hit
    bool IgnoreNPC = Column("ignore_npc");
};

// What an effect puts on the screen, over its place in the level.
struct EffectUIData {
    int ID = Column("id");
    std::string Path = Column("path");  // its picture
    float LifeTime = Column("life_time");
    Vector3 ParticleScale = Column("particle_scale");  // how large, in cells
};

// Effects that belong to one animation. Not used yet: animations begin them by their clips.
struct AnimationData {
    int ID = Column("id");
    std::vector<int> EffectIDs = Column("effects").SplitAt('|').In("EffectData");
};

namespace DataManager {
inline const Table<EffectData, &EffectData::ID> EffectData{"EffectData"};
inline const Table<EffectUIData, &EffectUIData::ID> EffectUIData{"EffectUIData"};
inline const Table<AnimationData, &AnimationData::ID> AnimationData{"AnimationData"};
}  // namespace DataManager

}  // namespace Orvanta
