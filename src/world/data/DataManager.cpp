#include "data/DataManager.h"

#include "core/Log.h"
#include "data/CheckFiles.h"
#include "data/maps/CheckMaps.h"
#include "data/tables/CheckTables.h"

namespace Orvanta::DataManager {

static const PerPeer<std::vector<std::string>> problems;

void Load() {
    LoadTables(AnyTable::All());
    problems->clear();
    for (const auto check : {CheckTables, CheckMaps, CheckFiles})
        for (const std::string& problem : check()) {
            ConsoleLog(LogLevel::Error, problem);
            problems->push_back(problem);
        }
}

const std::vector<std::string>& Problems() {
    return *problems;
}

}  // namespace Orvanta::DataManager
