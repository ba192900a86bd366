/*
 * Takes an item's texts from its skill's row, because items store no text keys.
 */
#include "data/items/ItemData.h"

#include "data/skills/SkillData.h"

namespace Orvanta {

std::string ItemData::Name() const {
    return DataManager::Skills[SkillID].FullName();
}
std::string ItemData::Description() const {
    return DataManager::Skills[SkillID].Desc();
}

}  // namespace Orvanta
