#pragma once

namespace Orvanta::Backend {

class Database;

// Lists of maps, boards and searches have tables of their own, which each call keeps as they should be. Stores from before have
// none, and damaged ones may have lost some: then this makes them anew.
void MakeLookups(Database& store);

}  // namespace Orvanta::Backend
