#include "rules/Progress.h"

#include "data/constants/GameConfigData.h"
#include "data/progression/AccountLevelData.h"
#include "data/progression/MasteryLevelData.h"
#include "data/progression/OtherTaskData.h"
#include "data/progression/WelcomeAttendanceData.h"
#include "rules/BattlePass.h"
#include "rules/ClaimStates.h"
#include "rules/Collection.h"
#include "rules/Missions.h"

namespace Orvanta::Backend {

namespace {

// Makes the task's reward claimable, unless the player has claimed it already.
void UnlockUnlessClaimed(commons::UserState& state, const std::string& taskId, int newState = Achieved) {
    int32_t& claimState = (*state.mutable_claimabletasks())[taskId];
    if (claimState == NotAchieved) claimState = newState;
}

// Makes the reward of a level claimable, if it has one. `row` is the level's row in its table.
template <class Row>
void UnlockLevelReward(commons::UserState& state, int level, const Row& row, int experience) {
    // The first level needs no experience. Its reward is claimable only after the player has gained some, so
    // that new players aren't distracted by it.
    if (!row.HasReward() || experience <= 0) return;
    UnlockUnlessClaimed(state, row.TaskId, AchievedAtLevel(level));
}

// Updates the account's level, and makes the rewards of all levels so far claimable.
void UnlockAccountLevelRewards(commons::UserState& state) {
    commons::UserData& userData = *state.mutable_userdata();
    for (const auto& [level, row] : DataManager::AccountLevelData) {
        if (row.RequiredExp > userData.accountexp()) continue;
        userData.set_accountlevel(std::max(userData.accountlevel(), level));
        UnlockLevelReward(state, level, row, userData.accountexp());
    }
}

// Updates the mastery levels of all unlocked runners, and makes the rewards of these levels claimable.
void UnlockMasteryLevelRewards(commons::UserState& state) {
    for (commons::HeroEntry& runner : *state.mutable_heroes()) {
        const auto* levels = DataManager::MasteryLevelData.Find(std::stoi(runner.heroid()));
        if (!levels || !IsUnlocked(runner)) continue;
        for (const auto& [level, row] : *levels) {
            if (row.RequiredExp > runner.masteryexp()) continue;
            runner.set_masterylevel(std::max(runner.masterylevel(), level));
            UnlockLevelReward(state, level, row, runner.masteryexp());
        }
    }
}

void UnlockMissionRewards(
    commons::UserState& state, const google::protobuf::RepeatedPtrField<commons::DailyMission>& missions) {
    for (const commons::DailyMission& mission : missions)
        if (IsDone(mission))
            for (const std::string& id : ClaimIdsOf(state, mission.taskid())) UnlockUnlessClaimed(state, id);
}

void UnlockDailyRewards(commons::UserState& state) {
    const GameConfigValues& config = *DataManager::GameConfig;
    const auto& missions = state.dailymissions();
    UnlockMissionRewards(state, missions);
    if (HasPaidPass(state)) UnlockMissionRewards(state, state.passmissions());
    const bool areAllDone = !missions.empty() && std::all_of(missions.begin(), missions.end(), IsDone);
    if (areAllDone) UnlockUnlessClaimed(state, config.DailyMissionAllclearTaskId);
    if (IsDone(state.dailypuzzle())) UnlockUnlessClaimed(state, config.DailyPuzzleTaskId);
}

void UnlockWeeklyRewards(commons::UserState& state) {
    const GameConfigValues& config = *DataManager::GameConfig;
    const size_t milestones =
        std::min(config.WeeklyMissionMilestones.size(), config.WeeklyMissionTaskIds.size());
    for (size_t i = 0; i < milestones; ++i)
        if (state.weeklymissionpoint() >= config.WeeklyMissionMilestones[i])
            UnlockUnlessClaimed(state, config.WeeklyMissionTaskIds[i]);
}

}  // namespace

void UnlockRewards(commons::UserState& state) {
    UnlockAccountLevelRewards(state);
    UnlockMasteryLevelRewards(state);
    UnlockPassRewards(state);
    UnlockDailyRewards(state);
    UnlockWeeklyRewards(state);
    for (const auto& [day, row] : DataManager::WelcomeAttendanceData)
        if (day <= state.welcomeattendancepoint()) UnlockUnlessClaimed(state, row.TaskId);
    for (const auto& [taskId, row] : DataManager::EventData) UnlockUnlessClaimed(state, taskId);
}

}  // namespace Orvanta::Backend
