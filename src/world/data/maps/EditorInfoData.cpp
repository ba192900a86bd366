#include "data/maps/EditorInfoData.h"

#include "data/localization/LocalizationManager.h"

namespace Orvanta {

std::string TileInfoData::Name() const {
    return LocalizationManager::Get(NameKey);
}

std::string InteractionInfoData::Name() const {
    return LocalizationManager::Get(NameKey);
}
std::string InteractionInfoData::Desc() const {
    return LocalizationManager::Get(DescKey);
}

}  // namespace Orvanta
