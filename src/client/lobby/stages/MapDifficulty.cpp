/*
 * Turns a difficulty's name into the enum, and the enum into translated text.
 */
#include "lobby/stages/MapDifficulty.h"

#include "core/EnumNames.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"

namespace Orvanta {

MapDifficulty GetMapDifficulty(std::string_view name) {
    using enum MapDifficulty;
    // Both sides are put in lower case, so "HARD" gives Hard.
    for (const MapDifficulty difficulty : {Easy, Normal, Hard})
        if (Lower(EnumName(difficulty)) == Lower(name)) return difficulty;
    return Undecided;
}

std::string GetLocalized(MapDifficulty difficulty) {
    // Hard gives the key "difficulty_hard".
    return LocalizationManager::Get(Lower(Format("difficulty_{0}", difficulty)));
}

}  // namespace Orvanta
