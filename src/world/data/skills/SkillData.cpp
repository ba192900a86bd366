/*
 * Looks up the localized full name and description of a skill by its text keys.
 */
#include "data/skills/SkillData.h"

#include "data/localization/LocalizationManager.h"

namespace Orvanta {

std::string SkillData::FullName() const {
    return LocalizationManager::Get(FullNameKey);
}
std::string SkillData::Desc() const {
    return LocalizationManager::Get(DescKey);
}

}  // namespace Orvanta
