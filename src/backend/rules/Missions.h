#pragma once

#include <string>
#include <vector>

#include "data/modes/MatchType.h"
#include "data/progression/MissionData.h"
#include "definition/common.pb.h"

// The missions of a day: five for everybody, five for those with a battle pass, and the daily puzzle.

namespace Orvanta::Backend {

// Those of the player's next day: for each on which they come, the table has five of either kind.
void DrawMissions(commons::UserState& state, const google::protobuf::Timestamp& expiration);

// Others take the place of those that the table no longer has.
void ReplaceGoneMissions(commons::UserState& state);

// Another mission takes its place, for gold. Counted from 1: the five for everybody, then the other five.
void ChangeMission(commons::UserState& state, int number);

// What a run has measured counts for the missions, and in the statistics of the player's life.
void CountRun(commons::UserState& state, const commons::GamePlayData& run, MatchType type, bool isFinished);

// So much of it in all of the player's runs.
int CountedInLife(const commons::UserState& state, MissionType type, MissionMeasureType measure);

// Those that begin anew each day: the missions, the reward for all of them, and the puzzle.
std::vector<std::string> TasksOfTheDay(const commons::UserState& state);

bool IsDone(const commons::DailyMission& mission);

// A mission is claimed by its own id or by that of its place in the list, "daily_mission_2"; its own comes first.
// Other tasks have just one.
std::vector<std::string> IdsOfTask(const commons::UserState& state, const std::string& taskId);

}  // namespace Orvanta::Backend
