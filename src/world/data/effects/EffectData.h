#pragma once

#include "core/Vector.h"
#include "data/tables/Table.h"

namespace Orvanta {

// The target that an effect chooses automatically.
enum class AimType { Nobody, Leader, NearestAhead };

// An object that skills, items and level objects create: something that is visible, hits runners, or both.
struct EffectData {
    int ID = Column("id");
    std::string EffectPath = Column("effect_path");  // template below templates/effects
    std::string ParentName = Column("parent_name");  // child object to which it is attached, or empty
    float DelayTime = Column("delay_time");          // seconds from the start of the skill
    float LifeTime = Column("lifetime");             // seconds until the effect expires
    Vector3 Position = Column("position");           // relative to the owner; x points forward
    Vector3 Scale = Column("scale");                 // of its model and its collider
    Vector3 Rotation = Column("rotation");
    Vector3 Size = Column("size");           // of its collider; x is the diameter of a circle
    float MoveSpeed = Column("move_speed");  // cells a second; only for ItemThrowingEffect
    Vector3 MoveDirection = Column("move_direction");
    bool FollowRootRotation = Column("follow_root_rotation").Default(true);  // turns with its parent
    bool RotateByParentVelocity = Column("rotate_by_parent_velocity").Default(false);
    bool IgnoreOwner = Column("ignore_owner");
    int EndEffectId = Column("end_effect_id").In("EffectData");
    int HitEffectId = Column("hit_effect_id").In("EffectData");
    int StartUIEffectId = Column("start_ui_effect_id").Default(-1).In("EffectUIData");  // follows the effect
    int HitUIEffectId = Column("hit_ui_effect_id").Default(-1).In("EffectUIData");
    int EndUIEffectId = Column("end_ui_effect_id").Default(-1).In("EffectUIData");
    int StartSoundId = Column("start_sound_id").Default(-1).In("Sounds");
    int HitSoundId = Column("hit_sound_id").Default(-1).In("Sounds");
    int EndSoundId = Column("end_sound_id").Default(-1).In("Sounds");
    int IdleSoundId = Column("idle_sound_id").Default(-1).In("Sounds");  // plays while the effect exists
    AimType Aim = Column("aims_at").Default(AimType::Nobody);
    bool IgnoreGround = Column("ignore_ground");  // otherwise, touching the ground counts as a hit
    bool IgnoreNPC = Column("ignore_npc");
};

// A picture that is shown on the screen, at the position of an effect.
struct EffectUIData {
    int ID = Column("id");
    std::string Path = Column("path");  // the picture
    float LifeTime = Column("life_time");
    Vector3 ParticleScale = Column("particle_scale");  // size of the picture in cells
};

// The effects of an animation. Not used yet: animation clips start effects themselves.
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
