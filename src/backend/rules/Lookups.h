#pragma once

namespace Orvanta::Backend {

class Database;

// Rebuilds the tables from which map lists, leaderboards and searches are read. Does nothing unless the
// database is from an older version of the game or was repaired. Otherwise, these tables are up to date,
// because each call that changes data also updates them.
void RebuildOutdatedLookupTables(Database& store);

}  // namespace Orvanta::Backend
