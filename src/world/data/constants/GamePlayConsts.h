#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// The numbers that designers tune, by name. Rules read them as cheaply as any field:
//
//     if (distance > DataManager::GamePlay->WireLength) ...
struct GamePlayValues {
    // Crown chase
    float CrownchaserRoundTime = Column("crownchaser_round_time").Default(0);    // seconds
    float CrownchaserCrownScore = Column("crownchaser_crown_score").Default(0);  // a second with the crown
    // For whoever has it at the end.
    float CrownchaserCrownBonusScore = Column("crownchaser_crown_bonus_score").Default(0);
    // Seconds before it can change heads again.
    float CrownchaserCrownCollisionTime = Column("crownchaser_crown_collision_time").Default(0);

    // Runners
    float DoubleJumpDelay = Column("double_jump_delay").Default(0);  // seconds after the first jump
    float AstraShardBoostDurationTick = Column("astra_shard_boost_duration_tick").Default(0);
    float WireShootAngle = Column("wire_shoot_angle").Default(0);  // degrees
    float WireLength = Column("wire_length").Default(0);
    float WireMaximumAngle = Column("wire_maximum_angle").Default(0);  // at which a swing lets go
    float TimingboostGoingdownActionY = Column("timingboost_goingdown_action_y").Signed();  // not used yet
    float JoystickSlideY = Column("joystick_slide_y").Signed();  // how far down the stick slides

    // The dead zone, in units of its canvas and in seconds
    float DeadZoneStartWidth = Column("dead_zone_start_width");
    float DeadZoneStartHeight = Column("dead_zone_start_height");
    float DeadZoneStartTime = Column("dead_zone_start_time");
    // Height a second; the width keeps its ratio.
    float DeadZoneDecreaseSpeed = Column("dead_zone_decrease_speed");
    float DeadZoneMinimumWidth = Column("dead_zone_minimum_width");
    float DeadZoneMinimumHeight = Column("dead_zone_minimum_height");
    float DeadZoneLastPhaseStartTime = Column("dead_zone_last_phase_start_time");  // at the minimum
    float DeadZoneLastPhaseSpeed = Column("dead_zone_last_phase_speed");           // height a second
    // The shared camera keeps the leader this far inside.
    float DeadZoneMarginWidth = Column("dead_zone_margin_width");
    float DeadZoneMarginHeight = Column("dead_zone_margin_height");
    float DeadZoneWidthOffset = Column("dead_zone_width_offset").Signed();  // how far outside is still safe
    float DeadZoneHeightOffset = Column("dead_zone_height_offset").Signed();
    // Of all health a second; 0.1 is 10 %.
    float DeadZoneDamageHpPercent = Column("dead_zone_damage_hp_percent");

    // The camera that all runners share
    float MinimumZoomDistance = Column("minimum_zoom_distance");  // while the runners are closer than this:
    float MinimumPlayerDistance = Column("minimum_player_distance");
    float MaximumZoomDistance = Column("maximum_zoom_distance");  // while they are further apart than this:
    float MaximumPlayerDistance = Column("maximum_player_distance");
    float ShrinkingZoomInSpeed = Column("shrinking_zoom_in_speed");
    float ShrinkingZoomOutSpeed = Column("shrinking_zoom_out_speed");
    float MinimumPlayerScreenY = Column("minimum_player_screen_y");  // of the screen's height
    float MaximumPlayerScreenY = Column("maximum_player_screen_y");
    // A second, of the way from the maximum down to the minimum, once the dead zone closes in.
    float PlayerScreenYLerpSpeed = Column("player_screen_y_lerp_speed").Default(0);
    float CameraFramingScreenYSpeed = Column("camera_framing_screen_y_speed");
    float PersonalcamMinimumZoomDistance = Column("personalcam_minimum_zoom_distance");
    float PersonalcamScreenY = Column("personalcam_screen_y");

    // The look at the goal before a time attack
    float PuzzleZoomDistStartCountdown = Column("puzzle_zoom_dist_start_countdown");
    float PuzzleZoomDistDuringCountdown = Column("puzzle_zoom_dist_during_countdown");
    float PuzzleZoomStartDelay = Column("puzzle_zoom_start_delay");
    float PuzzleZoomInDuration = Column("puzzle_zoom_in_duration");  // with the delay
    float PuzzleZoomStopDuration = Column("puzzle_zoom_stop_duration");

    // Level objects, in cells a second
    float InteractionRailSpeedSlow = Column("interaction_rail_speed_slow");
    float InteractionRailSpeedNormal = Column("interaction_rail_speed_normal");
    float InteractionRailSpeedFast = Column("interaction_rail_speed_fast");

    // After the race
    // Seconds, whatever the time scale is.
    float GameResultCutSceneDelay = Column("game_result_cut_scene_delay");
};

// One of them, for code that only knows its name when it runs.
struct GamePlayConsts {
    std::string Key = Column("key");
    float Value = Column("value").Signed();
};

namespace DataManager {

inline const NamedValues<GamePlayValues> GamePlay{"GamePlayConsts"};
inline const Table<GamePlayConsts, &GamePlayConsts::Key> GamePlayConsts{"GamePlayConsts"};

inline float GetGamePlayConsts(std::string_view key, float defaultValue = 0) {
    const auto* found = GamePlayConsts.Find(key);
    return found ? found->Value : defaultValue;
}

}  // namespace DataManager
}  // namespace Orvanta
