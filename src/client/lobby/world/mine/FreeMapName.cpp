/*
 * Tries the name with rising numbers until no map has the result.
 */
#include "lobby/world/mine/FreeMapName.h"

#include <algorithm>

#include "core/Text.h"
#include "level/storage/MapUtils.h"

namespace Orvanta {

// Removes a space and a number from the end of the name, if it ends with both.
static std::string WithoutNumber(const std::string& name) {
    const size_t lastNonDigit = name.find_last_not_of("0123456789");
    // In "Castle 12", the last non-digit is the space at index 6, so "Castle" remains. "Castle12",
    // "12" and " 2" stay whole.
    const bool endsWithNumber =
        lastNonDigit != std::string::npos && lastNonDigit > 0 && name[lastNonDigit] == ' ';
    return endsWithNumber ? name.substr(0, lastNonDigit) : name;
}

std::string FreeMapName(const std::string& name, const MapList& maps, int firstNumber) {
    const std::string base = WithoutNumber(name);
    for (int number = firstNumber;; ++number) {
        const std::string suffix = Format(" {0}", number);
        // Shortens the base rather than the number, so that long names stay within the limit and
        // candidates still differ.
        const size_t maxBaseLength = MapUtils::MAX_MAP_NAME_LENGTH - suffix.size();
        const std::string candidate = base.substr(0, maxBaseLength) + suffix;
        const auto hasThisName = [&](const MapSlotData& map) { return map.Entry.mapname() == candidate; };
        if (std::ranges::none_of(maps, hasThisName)) return candidate;
    }
}

}  // namespace Orvanta
