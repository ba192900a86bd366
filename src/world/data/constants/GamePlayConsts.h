#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// Numbers that designers tune. Each is a field, so that reading it needs no lookup by name:
//
//     if (distance > DataManager::GamePlay->WireLength) ...
struct GamePlayValues {
    // Crown chase
    float CrownchaserRoundTime = Column("crownchaser_round_time").Default(0);    // seconds
    float CrownchaserCrownScore = Column("crownchaser_crown_score").Default(0);  // per second with the crown
    // The bonus for a winner who wears the crown when the time is over.
    float CrownchaserCrownBonusScore = Column("crownchaser_crown_bonus_score").Default(0);
    // Seconds after a runner has taken the crown until it can be taken again.
    float CrownchaserCrownCollisionTime = Column("crownchaser_crown_collision_time").Default(0);

    // Runners
    float DoubleJumpDelay = Column("double_jump_delay").Default(0);  // seconds between two jumps
    float AstraShardBoostDurationTick = Column("astra_shard_boost_duration_tick").Default(0);
    float WireShootAngle = Column("wire_shoot_angle").Default(0);  // degrees
    float WireLength = Column("wire_length").Default(0);
    float WireMaximumAngle = Column("wire_maximum_angle").Default(0);  // degrees at which a swing ends
    float TimingboostGoingdownActionY = Column("timingboost_goingdown_action_y").Signed();  // not used yet
    // How steeply the touch stick must point up or down to make the runner jump or slide: the minimum y of
    // its direction, from 0 to 1. How far the stick is pushed doesn't matter.
    float JoystickSlideY = Column("joystick_slide_y").Signed();

    // Despite its name, the dead zone is the safe area: a shrinking rectangle around the runners of a battle
    // run. Runners outside of it lose health, except for the leader. Sizes are in screen points, of which the
    // screen has 1920 x 1080. Times are in seconds.
    float DeadZoneStartWidth = Column("dead_zone_start_width");
    float DeadZoneStartHeight = Column("dead_zone_start_height");
    float DeadZoneStartTime = Column("dead_zone_start_time");
    // The height that the dead zone loses per second. Its width shrinks in proportion.
    float DeadZoneDecreaseSpeed = Column("dead_zone_decrease_speed");
    float DeadZoneMinimumWidth = Column("dead_zone_minimum_width");
    float DeadZoneMinimumHeight = Column("dead_zone_minimum_height");
    float DeadZoneLastPhaseStartTime = Column("dead_zone_last_phase_start_time");  // time at the minimum size
    float DeadZoneLastPhaseSpeed = Column("dead_zone_last_phase_speed");           // height lost per second
    // The dead zone moves so that the leader stays at least this far inside its edges.
    float DeadZoneMarginWidth = Column("dead_zone_margin_width");
    float DeadZoneMarginHeight = Column("dead_zone_margin_height");
    // Runners are still safe up to this distance outside of the zone.
    float DeadZoneWidthOffset = Column("dead_zone_width_offset").Signed();
    float DeadZoneHeightOffset = Column("dead_zone_height_offset").Signed();
    // The share of their maximum health that runners lose per second outside of this safe area. 0.1 is 10 %.
    float DeadZoneDamageHpPercent = Column("dead_zone_damage_hp_percent");

    // The camera that all runners share. Its distance grows from MinimumZoomDistance to MaximumZoomDistance
    // while the horizontal distance between the outermost runners grows from MinimumPlayerDistance to
    // MaximumPlayerDistance.
    float MinimumZoomDistance = Column("minimum_zoom_distance");
    float MinimumPlayerDistance = Column("minimum_player_distance");
    float MaximumZoomDistance = Column("maximum_zoom_distance");
    float MaximumPlayerDistance = Column("maximum_player_distance");
    float ShrinkingZoomInSpeed = Column("shrinking_zoom_in_speed");
    float ShrinkingZoomOutSpeed = Column("shrinking_zoom_out_speed");
    float MinimumPlayerScreenY = Column("minimum_player_screen_y");  // from 0, the top of the screen, to 1
    float MaximumPlayerScreenY = Column("maximum_player_screen_y");
    // While the dead zone shrinks, a shared camera slowly moves the runners up on the screen, from
    // MaximumPlayerScreenY to MinimumPlayerScreenY. Per second, they move by this share of the remaining
    // distance.
    float PlayerScreenYLerpSpeed = Column("player_screen_y_lerp_speed").Default(0);
    // If a camera doesn't show the runners at the intended height, it corrects this share of the difference
    // per second.
    float CameraFramingScreenYSpeed = Column("camera_framing_screen_y_speed");
    float PersonalcamMinimumZoomDistance = Column("personalcam_minimum_zoom_distance");
    float PersonalcamScreenY = Column("personalcam_screen_y");

    // The camera before a race to a goal, such as a puzzle: it zooms in on the goal first, and then moves to
    // the runner. Distances are in cells, times in seconds.
    float PuzzleZoomDistStartCountdown = Column("puzzle_zoom_dist_start_countdown");    // at first
    float PuzzleZoomDistDuringCountdown = Column("puzzle_zoom_dist_during_countdown");  // when zoomed in
    float PuzzleZoomStartDelay = Column("puzzle_zoom_start_delay");
    float PuzzleZoomInDuration = Column("puzzle_zoom_in_duration");  // including the delay
    float PuzzleZoomStopDuration = Column("puzzle_zoom_stop_duration");

    // Speeds of rails, in cells per second
    float InteractionRailSpeedSlow = Column("interaction_rail_speed_slow");
    float InteractionRailSpeedNormal = Column("interaction_rail_speed_normal");
    float InteractionRailSpeedFast = Column("interaction_rail_speed_fast");

    // The seconds from the start of the phase GameResult until the results can be shown. They don't depend on
    // the time scale.
    float GameResultCutSceneDelay = Column("game_result_cut_scene_delay");
};

// A single number, for code that looks it up by its key.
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
