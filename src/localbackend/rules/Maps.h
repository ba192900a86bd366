#pragma once

#include <string>
#include <vector>

#include "definition/map.pb.h"
#include "server/Account.h"

// The maps that players can choose from, with the records on them.

namespace Orvanta::Backend {

std::vector<Commons::MapEntry> Stages();
std::vector<Commons::MapEntry> Races();
Commons::MapEntry PuzzleOfTheDay(Moment now);  // until midnight, UTC
std::vector<Commons::MapEntry> AllMaps(Moment now);

// Who was best, the account's own record, and how often the map was tried and finished. A puzzle starts afresh
// whenever its day comes.
void AddRecords(const Account& account, Commons::MapEntry& map);

void CountAttempt(Account& account, const Commons::MapEntry& map, bool isFinished);

// Of a finished run. Kept are the best time and the most coins, be they from different runs. Returns how many of the
// coins are new to the player.
int KeepRecord(
    Account& account, const Commons::MapEntry& map, const Frontend::PostSingleModeRecordRequest& run);

}  // namespace Orvanta::Backend
