/*
 * Finds the tier of a rating and supplies the name and background with which a tier is shown.
 */
#include "data/progression/MmrTierData.h"

#include "data/localization/LocalizationManager.h"

namespace Orvanta {

std::string MmrTierData::Name() const {
    return LocalizationManager::Get(NameKey);
}

std::string_view MmrTierData::GradeBgPath() const {
    switch (MainTierGrade) {
        case 2:
            return "IMG_ui_mmrTier_bg_02_rare";
        case 3:
            return "IMG_ui_mmrTier_bg_03_epic";
        case 4:
            return "IMG_ui_mmrTier_bg_04_legendary";
        case 5:
            return "IMG_ui_mmrTier_bg_05_mythic";
        // Grade 1 comes here, as does any value outside 2 to 5.
        default:
            return "IMG_ui_mmrTier_bg_01_common";
    }
}

const MmrTierData& MmrTierData::GetTierData(double mmrOrdinal) {
    const auto& tiers = *DataManager::MmrTierData;
    // The upper bound is exclusive, so with tiers from 0 to 10 and from 10 to 20, a rating of 10
    // matches only the second.
    for (const MmrTierData& tier : tiers)
        if (tier.OrdinalMin <= mmrOrdinal && mmrOrdinal < tier.OrdinalMax) return tier;
    // No tier matched. In that example, -1 gets the first tier, and 20 the last.
    const bool isBelowFirstTier = mmrOrdinal < tiers.at(0).OrdinalMin;
    return isBelowFirstTier ? tiers.front() : tiers.back();
}

}  // namespace Orvanta
