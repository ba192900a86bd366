/*
 * Turns what a player has reached into tasks that can be claimed, and raises levels on the way.
 * OpenRewards goes through each source of rewards and hands what is reached to Open, which leaves
 * tasks alone that are open or claimed, so it can run again on the same state. BringPassPoints
 * only moves points: the pass level and its rewards follow when OpenRewards runs after it.
 */
#include "rules/Progress.h"

#include "data/constants/GameConfigData.h"
#include "data/constants/SupplyConsts.h"
#include "data/progression/AccountLevelData.h"
#include "data/progression/BattlePassData.h"
#include "data/progression/MasteryLevelData.h"
#include "data/progression/OtherTaskData.h"
#include "data/progression/WelcomeAttendanceData.h"
#include "rules/Missions.h"
#include "rules/Sum.h"

namespace Orvanta::Backend {

namespace {

void Open(commons::UserState& state, const std::string& taskId, int level = 1) {
    // A task that isn't in the map yet is added with 0, which means not open. A positive value is
    // the level that opened it, and a later call doesn't change it.
    int32_t& claim = (*state.mutable_claimabletasks())[taskId];
    if (claim == 0) claim = level;  // -1 has been claimed
}

void OpenLevels(commons::UserState& state) {
    commons::UserData& owner = *state.mutable_userdata();
    for (const auto& [level, row] : DataManager::AccountLevelData) {
        // Rows are skipped, not the rest of the table, so their order doesn't matter. With 250
        // points and levels 1, 2 and 3 at 0, 100 and 300, the level becomes 2 and the rewards of
        // both 1 and 2 open. The maximum keeps a level from falling.
        if (row.RequiredExp > owner.accountexp()) continue;
        owner.set_accountlevel(std::max(owner.accountlevel(), level));
        if (row.HasReward()) Open(state, row.TaskId, level);
    }
    for (commons::HeroEntry& runner : *state.mutable_heroes()) {
        // The id must be a number, since std::stoi throws on anything else.
        const auto* levels = DataManager::MasteryLevelData.Find(std::stoi(runner.heroid()));
        if (!levels || runner.level() == 0) continue;
        for (const auto& [level, row] : *levels) {
            if (row.RequiredExp > runner.masteryexp()) continue;
            runner.set_masterylevel(std::max(runner.masterylevel(), level));
            if (row.HasReward()) Open(state, row.TaskId, level);
        }
    }
}

void OpenMissions(
    commons::UserState& state, const google::protobuf::RepeatedPtrField<commons::DailyMission>& missions) {
    for (const commons::DailyMission& mission : missions)
        if (IsDone(mission))
            for (const std::string& id : IdsOfTask(state, mission.taskid())) Open(state, id);
}

// Any other type, an empty one too, counts as Normal.
BattlePassType PassOf(const commons::UserState& state) {
    if (state.battlepass().type() == "VVIP") return BattlePassType::VVIP;
    return state.battlepass().type() == "VIP" ? BattlePassType::VIP : BattlePassType::Normal;
}

void OpenBattlePass(commons::UserState& state) {
    commons::BattlePass& pass = *state.mutable_battlepass();
    for (const BattlePassData& step : DataManager::GetBattlePassDataWithSeasonId(pass.season_id())) {
        if (step.RequireTotalPoints > pass.pass_points()) continue;
        pass.set_level(std::max(pass.level(), step.Level));
        // The level rises with the points whatever the pass is, but a step's reward needs a pass
        // of its type or a higher one, by the order of the enum. Who gets a better pass later has
        // the steps already reached opened at the next run.
        if (step.BattlePassType <= PassOf(state)) Open(state, step.TaskId, step.Level);
    }
}

}  // namespace

void OpenRewards(commons::UserState& state) {
    const GameConfigValues& config = *DataManager::GameConfig;
    OpenLevels(state);
    OpenBattlePass(state);

    const auto& daily = state.dailymissions();
    OpenMissions(state, daily);
    if (PassOf(state) != BattlePassType::Normal) OpenMissions(state, state.passmissions());
    // std::all_of is true for an empty list, so without the first check a player with no missions
    // would get the reward for finishing them.
    if (!daily.empty() && std::all_of(daily.begin(), daily.end(), IsDone))
        Open(state, config.DailyMissionAllclearTaskId);
    if (IsDone(state.dailypuzzle())) Open(state, config.DailyPuzzleTaskId);

    // Milestones and tasks are paired by index, so the shorter list sets the end.
    const size_t milestones =
        std::min(config.WeeklyMissionMilestones.size(), config.WeeklyMissionTaskIds.size());
    for (size_t i = 0; i < milestones; ++i)
        if (state.weeklymissionpoint() >= config.WeeklyMissionMilestones[i])
            Open(state, config.WeeklyMissionTaskIds[i]);

    for (const auto& [day, row] : DataManager::WelcomeAttendanceData)
        if (day <= state.welcomeattendancepoint()) Open(state, row.TaskId);
    for (const auto& [taskId, row] : DataManager::EventData) Open(state, taskId);
}

void BringPassPoints(commons::UserState& state) {
    commons::BattlePass& pass = *state.mutable_battlepass();
    // With 130 in stock and 50 for a run, 50 move and 80 stay. With 30 in stock, 30 move and none
    // stay.
    const int points = std::min(pass.points_in_stock(), DataManager::SupplyConsts->RunPassPoints);
    pass.set_points_in_stock(pass.points_in_stock() - points);
    pass.set_pass_points(Sum(pass.pass_points(), points));
}

}  // namespace Orvanta::Backend
