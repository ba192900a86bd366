#pragma once

namespace Orvanta::Backend {

class Database;

// Rebuilds the tables from which map lists, leaderboards and searches are read. Does nothing unless the
// database is from an older version or was repaired, because each call that changes data also updates these
// tables.
void RebuildOutdatedLookupTables(Database& store);

}  // namespace Orvanta::Backend
