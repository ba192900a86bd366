#pragma once

#include <ranges>

#include "core/Vector.h"
#include "data/npcs/NpcStateType.h"
#include "data/tables/Table.h"

namespace Orvanta {

// A kind of NPC that maps can place.
struct NpcBaseData {
    std::string Id = Column("id");
    std::string AssetPath = Column("asset_path");
    std::string NameKey = Column("name_key").In(Texts);
    std::string DescKey = Column("desc_key").In(Texts);
    int CollisionSkillId = Column("collision_skill_id").In("Skills");
    NpcStateType RunState = Column("run_state").Default(NpcStateType::Run);  // how it moves: Run or Fly
    float HpCanvasHeight = Column("hp_canvas_height").Default(0);
    float CapsuleColliderHeight = Column("capsule_collider_height").Default(1);
    float CapsuleColliderRadius = Column("capsule_collider_radius").Default(0.5);
    float CapsuleStepOffset = Column("capsule_step_offset").Default(1);
    Vector3 HitBoxSize = Column("hit_box_size");
    // How far the centre of the hit box is above the NPC's feet, as a multiple of the box's height.
    float HitBoxOffset = Column("hit_box_offset").Default(0).Signed();
    bool IsPrickly = Column("is_prickly").Default(false);  // also hurts runners who land on it

    // Seconds between two jumps and between two attacks. If a minimum is 0, the NPC doesn't jump or attack.
    float MinJumpTime = Column("min_jump_time").Default(0);
    float MaxJumpTime = Column("max_jump_time").Default(0);
    float MinAttackTime = Column("min_attack_time").Default(0);
    float MaxAttackTime = Column("max_attack_time").Default(0);
    int AttackItemId = Column("attack_item_id").Default(0).In("Items");
};

// The stats of an NPC at one level. HeroLevelData explains the values.
struct NpcLevelData {
    int Level = Column("level").Counted();
    std::string Id = Column("id").In("NpcBaseData");
    float MaxHp = Column("max_hp");
    float MaxSpeed = Column("max_speed");
    float Accel = Column("accel");  // not used yet
    float GroundMaxSpeed = Column("ground_max_speed");
    float AirMaxSpeed = Column("air_max_speed");
    float SlopeMaxSpeed = Column("slope_max_speed");
    float GroundFriction = Column("ground_friction");
    float AirFriction = Column("air_friction");
    float SlopeFriction = Column("slope_friction");
    float GravityRatio = Column("gravity_ratio");
    float GroundAccel = Column("ground_accel");
    float AirAccel = Column("air_accel");
    float GroundDeceleration = Column("ground_deceleration");
    float AirDeceleration = Column("air_deceleration");
    float GroundMaxSpeedLerpSpeed = Column("ground_max_speed_lerp_speed");
    float AirMaxSpeedLerpSpeed = Column("air_max_speed_lerp_speed");
    float SlopeMaxSpeedLerpSpeed = Column("slope_max_speed_lerp_speed");
};

namespace DataManager {

inline const Table<NpcBaseData, &NpcBaseData::Id> NpcBaseData{"NpcBaseData"};
inline const Table<NpcLevelData, &NpcLevelData::Id, &NpcLevelData::Level> NpcLevelData{"NpcLevelData"};

inline const Orvanta::NpcBaseData* GetNpcBaseData(std::string_view npcId) {
    return NpcBaseData.Find(npcId);
}
// Returns the row of a level. If the level has no row, returns that of the highest level. Null if there is no
// such NPC.
const Orvanta::NpcLevelData* GetNpcLevelData(std::string_view npcId, int level);

inline auto NpcOrderedIds() {
    return std::views::keys(*NpcBaseData);
}

}  // namespace DataManager
}  // namespace Orvanta
