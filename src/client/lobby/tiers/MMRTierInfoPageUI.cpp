#include "lobby/tiers/MMRTierInfoPageUI.h"

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(MMRSubTierSlotUI)
REGISTER_COMPONENT(MMRTierInfoPageUI)

namespace {

int MinTrophies(const MmrTierData& tier) {
    return UserData::MmrToTrophies(float(tier.OrdinalMin));
}
// In the last tier, which has no next one, only the progress bar uses this.
int TrophiesForNextTier(const MmrTierData& tier) {
    return UserData::MmrToTrophies(float(tier.OrdinalMax));
}

// Returns the range of trophies of the tier, such as "100 ~ 199". The first tier has a text such as
// "< 100", and the last one "900 +".
std::string TrophyRangeText(const MmrTierData& tier) {
    const auto& allTiers = *DataManager::MmrTierData;
    if (&tier == &allTiers.front()) return Format("< {0}", TrophiesForNextTier(tier));
    if (&tier == &allTiers.back()) return Format("{0} +", MinTrophies(tier));
    return Format("{0} ~ {1}", MinTrophies(tier), TrophiesForNextTier(tier) - 1);
}

}  // namespace

void MMRSubTierSlotUI::SetSubTier(const MmrTierData& tier) const {
    _imgSubTierIcon.Set(AtlasManager::GetSprite(tier.SubTierIconPath));
    _txtTierName.Set(tier.Name());
    _txtTargetTrophyPoints.Set(TrophyRangeText(tier));
    const MmrTierData& playersTier = MmrTierData::GetTierData(UserDataManager::Instance().UserData.Mmr);
    Self().SetSetting("own", &tier == &playersTier);
}

void MMRTierInfoPageUI::ShowTierPage(const std::vector<const MmrTierData*>& subTiers) const {
    const MmrTierData& first = *subTiers.front();  // each sub-tier has the name and icon of the main tier
    Self().SetSetting("grade", first.MainTierGrade);
    _imgTierIcon.Set(AtlasManager::GetSprite(first.IconPath));
    _txtTierName.Set(LocalizationManager::Get(first.MainTierNameKey));
    Self().SetSetting("subTierCount", double(subTiers.size()));
    const bool hasSeveralSubTiers = subTiers.size() > 1;
    _subTierList.SetActive(hasSeveralSubTiers);  // shows the trophies of each sub-tier
    _txtTrophies.Set(hasSeveralSubTiers ? "" : TrophyRangeText(first));
    for (size_t i = 0; i < _subTierSlots.size(); ++i) {
        const bool isUsed = i < subTiers.size();
        _subTierSlots[i]->Self().SetActive(isUsed);
        if (isUsed) _subTierSlots[i]->SetSubTier(*subTiers[i]);
    }
    _trophyPointsProgressBar.SetValue(Progress(subTiers, UserDataManager::Instance().UserData.Trophies()));
    Self().Play("Appear");
}

float MMRTierInfoPageUI::Progress(const std::vector<const MmrTierData*>& subTiers, int trophies) {
    float completedSubTiers = 0;
    for (const MmrTierData* tier : subTiers) {
        const int gainedTrophies = trophies - MinTrophies(*tier);
        const int neededTrophies = TrophiesForNextTier(*tier) - MinTrophies(*tier);
        completedSubTiers += std::clamp(float(gainedTrophies) / float(neededTrophies), 0.f, 1.f);
    }
    return completedSubTiers / float(subTiers.size());
}

}  // namespace Orvanta
