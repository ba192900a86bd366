#pragma once

namespace Orvanta::Backend {

class Database;

// Map lists, leaderboards and searches read tables of their own, which each call keeps up to date. Rebuilds
// these tables if the database is from an older version or was repaired.
void RebuildOldLookups(Database& store);

}  // namespace Orvanta::Backend
