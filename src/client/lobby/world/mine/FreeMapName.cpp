#include "lobby/world/mine/FreeMapName.h"

#include <algorithm>

#include "core/Text.h"
#include "level/storage/MapUtils.h"

namespace Orvanta {

static std::string WithoutNumber(const std::string& name) {
    const size_t blank = name.find_last_not_of("0123456789");
    return blank != std::string::npos && blank > 0 && name[blank] == ' ' ? name.substr(0, blank) : name;
}

std::string FreeMapName(const std::string& name, const MapList& maps, int firstNumber) {
    const std::string base = WithoutNumber(name);
    for (int number = firstNumber;; ++number) {
        const std::string end = Format(" {0}", number);
        const std::string free = base.substr(0, MapUtils::MAX_MAP_NAME_LENGTH - end.size()) + end;
        if (!std::ranges::count(maps, free, [](const MapSlotData& map) { return map.Entry.mapname(); }))
            return free;
    }
}

}  // namespace Orvanta
