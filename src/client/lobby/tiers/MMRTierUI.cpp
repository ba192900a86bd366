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
    const float distance = pointer.Position.x - pointer.PressedAt.x;
    if (_hasTurnedPage || std::abs(distance) < minDistance) return;
    _hasTurnedPage = true;
    if (distance > 0)
        OnMovePrevious();
    else
        OnMoveNext();
}

void MMRTierUI::ShowMmrTierWithGrade(int grade) {
    std::vector<const MmrTierData*> tiers;
    for (const MmrTierData& tier : *DataManager::MmrTierData)
        if (tier.MainTierGrade == grade) tiers.push_back(&tier);
    if (tiers.empty()) return;  // a drag can lead beyond the last tier
    _tierInfoPageUI->ShowTierPage(tiers);
    _focusGrade = grade;
    const auto exists = [](int other) {
        return std::ranges::count(*DataManager::MmrTierData, other, &MmrTierData::MainTierGrade) > 0;
    };
    _btnPrev.SetActive(exists(grade - 1));
    _btnNext.SetActive(exists(grade + 1));
    _dots->ShowPage(grade - 1, DataManager::MmrTierData->back().MainTierGrade - 1);
}

}  // namespace Orvanta
