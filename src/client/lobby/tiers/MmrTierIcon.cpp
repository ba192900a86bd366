/*
 * Turns a rating into a tier's icons or name through MmrTierData::GetTierData. If the player isn't
 * ranked, the rating is ignored, and a fixed medal or the unranked text is used instead.
 */
#include "lobby/tiers/MmrTierIcon.h"

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "data/progression/MmrTierData.h"
#include "lobby/tiers/MMRTierUI.h"
#include "presentation/AtlasManager.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(MmrTierIcon)

void MmrTierIcon::OnCreated() {
    _btnOpenTierUI.Clicked().Add([] { UIManager::Instance().OpenUI<MMRTierUI>(); });
}

void MmrTierIcon::RefreshTierIcon(double mmrOrdinal, bool ranked) const {
    if (!ranked) return SetUnRanked();
    const MmrTierData& tier = MmrTierData::GetTierData(mmrOrdinal);
    _tierIcon.Set(AtlasManager::GetSprite(tier.IconPath));
    _tierSubIcon.Set(AtlasManager::GetSprite(tier.SubTierIconPath));
}

std::string MmrTierIcon::MmrName(double mmrOrdinal, bool ranked) {
    if (!ranked) return LocalizationManager::Get("ui_mmr_unranked");
    return MmrTierData::GetTierData(mmrOrdinal).Name();
}

void MmrTierIcon::SetUnRanked() const {
    _tierIcon.Set(AtlasManager::GetSprite("IMG_ui_medal_00"));
    // The same view can be refreshed with another rating, so the sub-tier icon of a ranked player
    // must not stay behind.
    _tierSubIcon.Set("");
}

}  // namespace Orvanta
