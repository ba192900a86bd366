#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "data/maps/SoloMapData.h"
#include "data/modes/ModeType.h"
#include "definition/map.pb.h"
#include "store/Account.h"

// The maps that players can choose from, with the records on them.

namespace Orvanta::Backend {

Commons::MapEntry MapEntryOf(const SoloMapData& row);
Commons::MapEntry MapEntryOf(
    const std::string& creatorId, const std::string& creatorTag, const std::string& name, ModeType mode);

// These three functions return the game's own maps, from its tables Stages, Maps and DailyPuzzles.
std::vector<Commons::MapEntry> Stages();
std::vector<Commons::MapEntry> OfficialRaceMaps();
Commons::MapEntry PuzzleOfTheDay(Moment now);  // changes at midnight, UTC

// Searches all maps on which the player can play now.
std::optional<Commons::MapEntry> FindMap(const Account& account, std::string_view docId);
std::optional<Commons::MapEntry> FindMap(
    const Account& account, std::string_view creatorId, std::string_view mapName);

// Sets how often the map was tried, finished and marked. Tries of a daily puzzle are counted anew for each
// day.
void AddCounts(const Account& account, Commons::MapEntry& map);
// Sets the leaderboard, the player's own record, and the same counts as AddCounts. For long lists of maps,
// call only AddCounts, because leaderboards would make the response too large.
void AddLeaderboard(const Account& account, Commons::MapEntry& map);

void CountBegunRun(const Account& account, const Commons::MapEntry& map);
void CountFinishedRun(const Account& account, const Commons::MapEntry& map);

// Called for a finished run. Stores the player's best time and highest number of coins, which may be from
// different runs. Returns by how much this run has raised the highest number of coins.
int StoreRecord(
    const Account& account, const Commons::MapEntry& map, const Frontend::PostSingleModeRecordRequest& run);

}  // namespace Orvanta::Backend
