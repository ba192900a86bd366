/*
 * Resolves the names and descriptions of ground and objects for the level editor, and tells
 * whether an object is available in a mode.
 */
#include "data/maps/EditorInfoData.h"

#include <algorithm>

#include "data/localization/LocalizationManager.h"

namespace Orvanta {

std::string TileInfoData::Name() const {
    return LocalizationManager::Get(NameKey);
}

std::string TileInfoData::Desc() const {
    return LocalizationManager::Get(DescKey);
}

std::string InteractionInfoData::Name() const {
    return LocalizationManager::Get(NameKey);
}
std::string InteractionInfoData::Desc() const {
    return LocalizationManager::Get(DescKey);
}
bool InteractionInfoData::IsIn(ModeType mode) const {
    // An empty list restricts nothing, so it must be tested before searching for the mode.
    return Modes.empty() || std::ranges::count(Modes, mode) > 0;
}

}  // namespace Orvanta
