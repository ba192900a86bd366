/*
 * Looks up the localized name of a room set and the data of a room level.
 */
#include "data/room/RoomData.h"

#include <algorithm>

#include "data/localization/LocalizationManager.h"

namespace Orvanta {

std::string RoomSetOptionData::SetOptionName() const {
    return LocalizationManager::Get(SetOptionNameKey);
}

// With 5 levels, 0 gives level 1 and 9 gives level 5. The table must not be empty, because
// std::clamp needs an upper bound of at least 1 here.
const Orvanta::RoomUpgradeData& DataManager::GetRoom(int level) {
    return RoomUpgradeData[std::clamp(level, 1, int(RoomUpgradeData->Size()))];
}

}  // namespace Orvanta
