#include "data/progression/MissionData.h"

#include "data/localization/LocalizationManager.h"

namespace Orvanta {

std::string MissionData::Title() const {
    return LocalizationManager::Get(TitleKey);
}

}  // namespace Orvanta
