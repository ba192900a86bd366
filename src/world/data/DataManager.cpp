#include "data/DataManager.h"

#include "core/Log.h"
#include "data/maps/CheckMaps.h"
#include "data/tables/CheckTables.h"

namespace Orvanta::DataManager {

void Load() {
    LoadTables(AnyTable::All());
    for (const std::string& problem : CheckTables()) ConsoleLog(LogLevel::Error, problem);
    for (const std::string& problem : CheckMaps()) ConsoleLog(LogLevel::Error, problem);
}

}  // namespace Orvanta::DataManager
