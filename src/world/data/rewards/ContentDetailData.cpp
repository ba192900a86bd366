/*
 * Looks up the localized texts of a content row: its name, its description and the name of its
 * type.
 */
#include "data/rewards/ContentDetailData.h"

#include "data/localization/LocalizationManager.h"

namespace Orvanta {

std::string ContentDetailData::ContentName() const {
    return LocalizationManager::Get(NameKey);
}
std::string ContentDetailData::ContentDescription() const {
    return LocalizationManager::Get(DescKey);
}

std::string ContentDetailData::ContentTypeName() const {
    const bool isResource = ContentType == ContentType::Gold || ContentType == ContentType::Gem;
    // Gold and Gem share the key lootbox_reward_type_resource_name. For the other types, the key
    // contains the lower-case text of the enumerator.
    const std::string kind = isResource ? "resource" : Lower(Format("{0}", ContentType));
    return LocalizationManager::Get(Format("lootbox_reward_type_{0}_name", kind));
}

}  // namespace Orvanta
