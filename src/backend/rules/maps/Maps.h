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

Commons::MapEntry EntryOf(const SoloMapData& row);
Commons::MapEntry EntryOf(
    const std::string& creatorId, const std::string& creatorTag, const std::string& name, ModeType mode);

std::vector<Commons::MapEntry> Stages();
std::vector<Commons::MapEntry> OfficialRaceMaps();  // the game's own
Commons::MapEntry PuzzleOfTheDay(Moment now);       // until midnight, UTC

// Among all that the account can play on now.
std::optional<Commons::MapEntry> FindMap(const Account& account, std::string_view docId);
std::optional<Commons::MapEntry> FindMap(
    const Account& account, std::string_view creatorId, std::string_view mapName);

// How often the map was tried, finished and marked. A puzzle starts afresh whenever its day comes.
void AddCounts(const Account& account, Commons::MapEntry& map);
// The same, and who was best there. Too much for a list of many.
void AddRecords(const Account& account, Commons::MapEntry& map);

void CountAttempt(Account& account, const Commons::MapEntry& map, bool isFinished);

// Of a finished run. Kept are the best time and the most coins, be they from different runs. Returns how many of the
// coins are new to the player.
int KeepRecord(
    Account& account, const Commons::MapEntry& map, const Frontend::PostSingleModeRecordRequest& run);

}  // namespace Orvanta::Backend
