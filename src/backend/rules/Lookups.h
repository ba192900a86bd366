#pragma once

namespace Orvanta::Backend {

class Database;

// Rebuilds the tables from which map lists, leaderboards and searches are read, if the database is from an
// older version or was repaired. Otherwise, the calls that change the data keep these tables up to date.
void RebuildOldLookups(Database& store);

}  // namespace Orvanta::Backend
