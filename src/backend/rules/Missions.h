#pragma once

#include <string>
#include <vector>

#include "data/modes/MatchType.h"
#include "data/progression/MissionData.h"
#include "definition/common.pb.h"

// The missions of a day: five for all players, five for players with a paid battle pass, and the daily
// puzzle.

namespace Orvanta::Backend {

// Replaces all missions by those of the player's current day. For each day on which the player plays, the
// table has five missions for all players and five for those with a paid pass.
void DrawMissions(commons::UserState& state, const google::protobuf::Timestamp& expiration);

// Replaces missions that the table no longer has.
void ReplaceRemovedMissions(commons::UserState& state);

// Replaces a mission by another one, for gold. `number` counts from 1: first the five missions for everybody,
// then the five of the battle pass.
void ReplaceMission(commons::UserState& state, int number);

// Adds what was measured in a run to the missions and to the player's lifetime statistics.
void CountRun(
    commons::UserState& state, const commons::GamePlayData& run, MatchType type, bool hasReachedGoal);

// Returns the player's total in all runs so far, counted like the progress of missions with this type and
// measure.
int LifetimeTotal(const commons::UserState& state, MissionType type, MissionMeasureType measure);

// Returns the tasks that are reset each day: the missions, the reward for all of them, and the puzzle.
std::vector<std::string> DailyTaskIds(const commons::UserState& state);

bool IsDone(const commons::DailyMission& mission);

// Returns all ids of a task, of which `taskId` is one. A mission has two: first its own id, and then that of
// its position in the list, "daily_mission_2". Clients may claim the mission by either id, so both must
// always have the same claim state. Other tasks have only one id.
std::vector<std::string> ClaimIdsOf(const commons::UserState& state, const std::string& taskId);

}  // namespace Orvanta::Backend
