/*
 * Loads the tables, then runs the checks that compare them, and keeps the problems for the current
 * game instance.
 */
#include "data/DataManager.h"

#include "core/Log.h"
#include "data/CheckFiles.h"
#include "data/CheckRows.h"
#include "data/maps/CheckMaps.h"
#include "data/tables/CheckTables.h"

namespace Orvanta::DataManager {

static PerGameInstance<std::vector<std::string>> problems;

void Load() {
    LoadTables(AnyTable::All());
    // If LoadTables throws, this isn't reached, so the old problems stay with the old tables.
    problems->clear();
    for (const auto check : {CheckTables, CheckRows, CheckMaps, CheckFiles}) AddProblems(check());
}

void AddProblems(const std::vector<std::string>& found) {
    for (const std::string& problem : found) ConsoleLog(LogLevel::Error, problem);
    problems->insert(problems->end(), found.begin(), found.end());
}

const std::vector<std::string>& Problems() {
    return *problems;
}

}  // namespace Orvanta::DataManager
