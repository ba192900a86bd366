#include "lobby/world/mine/FreeMapName.h"

#include <algorithm>

#include "core/Text.h"
#include "level/storage/MapUtils.h"

namespace Orvanta {

static std::string WithoutNumber(const std::string& name) {
    const size_t lastNonDigit = name.find_last_not_of("0123456789");
    const bool endsWithNumber =
        lastNonDigit != std::string::npos && lastNonDigit > 0 && name[lastNonDigit] == ' ';
    return endsWithNumber ? name.substr(0, lastNonDigit) : name;
}

std::string FreeMapName(const std::string& name, const MapList& maps, int firstNumber) {
    const std::string base = WithoutNumber(name);
    for (int number = firstNumber;; ++number) {
        const std::string suffix = Format(" {0}", number);
        const std::string candidate = base.substr(0, MapUtils::MAX_MAP_NAME_LENGTH - suffix.size()) + suffix;
        if (!std::ranges::count(maps, candidate, [](const MapSlotData& map) { return map.Entry.mapname(); }))
            return candidate;
    }
}

}  // namespace Orvanta
