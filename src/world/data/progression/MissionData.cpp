/*
 * Builds a mission's title by filling numbers and names into its translated text.
 */
#include "data/progression/MissionData.h"

#include "core/Text.h"
#include "data/items/ItemData.h"
#include "data/localization/LocalizationManager.h"

namespace Orvanta {

std::string MissionData::Title() const {
    // PropertyValue is an item's id only if PropertyType is Item; for other missions {1} becomes
    // empty.
    const ItemData* item =
        PropertyType == MissionPropertyType::Item ? DataManager::Items.Find(PropertyValue) : nullptr;
    return Format(LocalizationManager::Get(TitleKey), MeasureValue, item ? item->Name() : "");
}

}  // namespace Orvanta
