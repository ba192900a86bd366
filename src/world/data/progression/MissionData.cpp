#include "data/progression/MissionData.h"

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"

namespace Orvanta {

std::string MissionData::Title() const {
    return Format(LocalizationManager::Get(TitleKey), MeasureValue);
}

}  // namespace Orvanta
