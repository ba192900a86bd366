/*
 * Pages through the main tiers by button or by drag. Both, like OnOpen, end in
 * ShowMmrTierWithGrade, which collects the sub-tiers of the grade, fills the page and then updates
 * buttons and dots.
 */
#include "lobby/tiers/MMRTierUI.h"

#include <algorithm>

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(MMRTierUI)

void MMRTierUI::OnCreated() {
    _btnPrev.Clicked().Add(*this, &MMRTierUI::OnMovePrevious);
    _btnNext.Clicked().Add(*this, &MMRTierUI::OnMoveNext);
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseUI<MMRTierUI>(); });
}

Task<> MMRTierUI::OnOpen() {
    const UserData& player = UserDataManager::Instance().UserData;
    _txtCurrentTrophies.Set(Format("{0:N0}", player.Trophies()));
    ShowMmrTierWithGrade(MmrTierData::GetTierData(player.Mmr).MainTierGrade);
    return {};
}

void MMRTierUI::OnDrag(const Pointer& pointer) {
    constexpr float minDistance = 100;
    const float distanceToRight = pointer.Position.x - pointer.PressedAt.x;
    // One drag turns at most one page, and only from a distance of 100 on. From x = 500 to 390 the
    // distance is -110, so the next page follows.
    if (_hasTurnedPage || std::abs(distanceToRight) < minDistance) return;
    _hasTurnedPage = true;
    if (distanceToRight > 0)
        OnMovePrevious();
    else
        OnMoveNext();
}

// Returns the sub-tiers of the main tier with this grade. Empty if there is no such main tier.
static std::vector<const MmrTierData*> FindSubTiers(int grade) {
    // Keeps the order of the tier table, which must run from the lowest tier to the highest,
    // because ShowTierPage expects the lowest sub-tier first.
    std::vector<const MmrTierData*> subTiers;
    for (const MmrTierData& tier : *DataManager::MmrTierData)
        if (tier.MainTierGrade == grade) subTiers.push_back(&tier);
    return subTiers;
}

void MMRTierUI::ShowMmrTierWithGrade(int grade) {
    const std::vector<const MmrTierData*> subTiers = FindSubTiers(grade);
    // Returning before _focusGrade changes keeps the current page as the starting point of the
    // next move.
    if (subTiers.empty()) return;  // a drag can lead beyond the first or last page
    _tierInfoPageUI->ShowTierPage(subTiers);
    _focusGrade = grade;

    const int highestGrade = DataManager::MmrTierData->back().MainTierGrade;
    _btnPrev.SetActive(grade > 1);
    _btnNext.SetActive(grade < highestGrade);
    const int page = grade - 1, lastPage = highestGrade - 1;  // pages are counted from 0
    _dots->ShowPage(page, lastPage);
}

}  // namespace Orvanta
