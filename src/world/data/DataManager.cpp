#include "data/DataManager.h"

namespace Orvanta::DataManager {

void Load() {
    LoadTables(AnyTable::All());
}

}  // namespace Orvanta::DataManager
