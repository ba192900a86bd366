#pragma once

#include <string>
#include <vector>

#include "data/modes/MatchType.h"
#include "data/progression/MissionData.h"
#include "definition/common.pb.h"

// The missions of a day: five for all players, five for players with a paid battle pass, and the daily
// puzzle.

namespace Orvanta::Backend {

// Replaces all missions by those of the player's current day. For each day, the table has five missions for
// all players, and five for players with a paid pass. Only days on which the player plays are counted.
void SetMissionsOfDay(commons::UserState& state, const google::protobuf::Timestamp& expiration);

// Replaces missions that the table no longer has.
void ReplaceRemovedMissions(commons::UserState& state);

// Replaces a mission by another one, for gold. `missionNumber` counts from 1: first the five missions for
// everybody, then the five of the battle pass.
void ReplaceMission(commons::UserState& state, int missionNumber);

// Adds the records of a run, such as hits and distances, to the progress of the missions and to the player's
// lifetime statistics. `countsWins` is false for a solo run that ended before the goal, because clients
// report a win even then.
void CountRun(
    commons::UserState& state, const commons::GamePlayData& run, MatchType matchType, bool countsWins);

// Returns the player's total in all runs so far, for example the total distance flown. `type` and `measure`
// say what is counted, as they do for missions.
int LifetimeTotal(const commons::UserState& state, MissionType type, MissionMeasureType measure);

// Returns the tasks that are reset each day: the missions, the task for finishing them, and the puzzle.
std::vector<std::string> DailyTaskIds(const commons::UserState& state);

bool IsDone(const commons::DailyMission& mission);

// Returns all ids by which clients can claim the task with the id `taskId`. A mission has two: first its own
// id, and then the id of its position in the list, "daily_mission_2". Other tasks have only one id.
std::vector<std::string> ClaimIdsOf(const commons::UserState& state, const std::string& taskId);

}  // namespace Orvanta::Backend
