#pragma once

#include <algorithm>

#include "data/constants/OutGameContents.h"
#include "data/tables/Table.h"

namespace Orvanta {

// Settings that can be changed without a new version of the game.
struct GameConfigValues {
    // Races

    // The seconds after which the screen InGameResultRunnerUI opens at the end of a race. The column's name
    // has a typo.
    int ResultRunnerUiShowDelayTime = Column("result_renner_ui_show_delay_time");
    // The items that item boxes give in races with a goal (HasGoal).
    std::vector<int> GoalModeItemList = Column("goal_mode_item_list").In("Items");
    // How long a laser waits before it fires, then fires, and then pauses, in seconds.
    float LaserLaunchDelay = Column("laser_launch_delay");
    float LaserLaunchTime = Column("laser_launch_time");
    float LaserAfterLaunchDelay = Column("laser_after_launch_delay");
    int RunnerSwitchingResetCount = Column("runner_switching_reset_count");
    int RunnerSwitchingBattlePassResetCount = Column("runner_switching_battle_pass_reset_count");

    // Stages and modes

    // The number of prologue stages that a player must finish to unlock the rest of the game.
    int UnlockContentTargetStage = Column("unlock_content_target_stage");
    // Stages have no advertisements until a player has cleared more of them than this.
    int AdsFreeStagePlayCount = Column("ads_free_stage_play_count");

    // The stages after which players are asked for a review: one in the Prologue and one in Wonderland.
    int AppReviewConditionPrologue = Column("app_review_condition_prologue");
    int AppReviewConditionWonderland = Column("app_review_condition_wonderland");

    int DailyPuzzleLifeAdMaxCount = Column("daily_puzzle_life_ad_max_count");
    std::string DailyPuzzleLifeTaskId0 = Column("daily_puzzle_life_task_id_0").In("AdvertisementData");
    std::string DailyPuzzleLifeProductId = Column("daily_puzzle_life_product_id").In("Products");
    int ChallengeEasyLifeAdMaxCount = Column("challenge_easy_life_ad_max_count");
    std::string ChallengeEasyLifeTaskId0 = Column("challenge_easy_life_task_id_0").In("AdvertisementData");
    std::string ChallengeEasyLifeProductId = Column("challenge_easy_life_product_id").In("Products");
    int ChallengeMediumLifeAdMaxCount = Column("challenge_medium_life_ad_max_count");
    std::string ChallengeMediumLifeTaskId0 =
        Column("challenge_medium_life_task_id_0").In("AdvertisementData");
    std::string ChallengeMediumLifeProductId = Column("challenge_medium_life_product_id").In("Products");
    int ChallengeHardLifeAdMaxCount = Column("challenge_hard_life_ad_max_count");
    std::string ChallengeHardLifeTaskId0 = Column("challenge_hard_life_task_id_0").In("AdvertisementData");
    std::string ChallengeHardLifeProductId = Column("challenge_hard_life_product_id").In("Products");

    // The lobby
    std::vector<std::string> OpenRegions = Column("open_regions");
    std::vector<OutGameContents> OutgameClosedContents = Column("outgame_closed_contents");
    int MatchTipAmount = Column("match_tip_amount");  // number of tips that matchmaking can show
    float GalleryRotationModifier = Column("gallery_rotation_modifier");
    std::string RunnerToggleAnimKey = Column("runner_toggle_anim_key");  // the animator state for a greeting
    int BoxTicketRefillCount = Column("box_ticket_refill_count");
    // The progress of a sponsorship per second is this value times the RoomPerformance of the player's room.
    float SponsorshipProgressRate = Column("sponsorship_progress_rate");
    // Players can't accept sponsorships that belong to this stadium or a later one. The value is the `order`
    // of the stadium.
    int SponsorshipClosedFromStadium = Column("sponsorship_closed_from_stadium");

    // Missions
    int DailyMissionChangeCost = Column("daily_mission_change_cost");  // in gold
    std::string DailyMissionAllclearTaskId = Column("daily_mission_allclear_task_id").In("OtherTaskData");
    std::string DailyMissionAllclearRewardId = Column("daily_mission_allclear_reward_id").In("RewardData");
    std::string DailyPuzzleTaskId = Column("daily_puzzle_task_id").In("DailyMissionData");
    // The id of a mission's task consists of one of these prefixes and the mission's number in its list. The
    // first mission has the number 1.
    std::string DailyMissionTaskIdPrefix = Column("daily_mission_task_id_prefix");
    std::string PassMissionTaskIdPrefix = Column("pass_mission_task_id_prefix");
    // The milestones of the weekly missions: the points that each one needs, its task and its reward. The
    // three lists have the same order.
    std::vector<int> WeeklyMissionMilestones = Column("weekly_mission_milestones");
    std::vector<std::string> WeeklyMissionTaskIds = Columns("weekly_mission_task_id_0").In("OtherTaskData");
    std::vector<std::string> WeeklyMissionRewardIds = Columns("weekly_mission_reward_ids_0").In("RewardData");

    // The battle pass
    int ExpectedDailyMissionRewardPoints = Column("expected_daily_mission_reward_points");
    int ExpectedPassMissionRewardPoints = Column("expected_pass_mission_reward_points");
    int BattlePassMissionRerollLimit = Column("battle_pass_mission_reroll_limit");
    int BattlePassRefillStockLimit = Column("battle_pass_refill_stock_limit");
    int BattlePassRefillStockRecovery = Column("battle_pass_refill_stock_recovery");
    std::string BattlePassSkipProductId = Column("battle_pass_skip_product_id").In("Products");

    // The level editor
    int LevelEditorThemeId = Column("level_editor_theme_id").In("ThemeData");  // the theme of new maps
    // Half of the width and of the height of a map, in cells: the distances from its origin to its sides.
    int LevelEditorMapWidthLimit = Column("level_editor_map_width_limit");
    int LevelEditorMapHeightLimit = Column("level_editor_map_height_limit");
    // The maximum numbers of blocks, decorations, interactive objects and NPCs in a map.
    int LevelEditorBlockLimit = Column("level_editor_block_limit");
    int LevelEditorDecorationLimit = Column("level_editor_decoration_limit");
    int LevelEditorInteractionLimit = Column("level_editor_interaction_limit");
    int LevelEditorNpcLimit = Column("level_editor_npc_limit");
};

// A single setting, for code that looks it up by its key.
struct GameConfigData {
    std::string Key = Column("key");
    std::string Value = Column("value");
};

namespace DataManager {
inline const NamedValues<GameConfigValues> GameConfig{"GameConfigData"};
inline const Table<GameConfigData, &GameConfigData::Key> GameConfigData{"GameConfigData"};

inline bool IsOpen(OutGameContents content) {
    return std::ranges::count(GameConfig->OutgameClosedContents, content) == 0;
}
}  // namespace DataManager

}  // namespace Orvanta
