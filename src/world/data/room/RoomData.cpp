#include "data/room/RoomData.h"

#include "data/localization/LocalizationManager.h"

namespace Orvanta {

std::string RoomSetOptionData::SetOptionName() const {
    return LocalizationManager::Get(SetOptionNameKey);
}

}  // namespace Orvanta
