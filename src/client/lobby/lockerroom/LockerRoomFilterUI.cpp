#include "lobby/lockerroom/LockerRoomFilterUI.h"

#include <algorithm>

#include "foundations/DebugPrint.h"

namespace Orvanta {

REGISTER_COMPONENT(LockerRoomFilterUI)
REGISTER_COMPONENT(LockerRoomSkinUI)

static bool IsOn(const std::pair<const RarityType, Toggle>& tier) {
    return tier.second.IsOn();
}

void LockerRoomFilterUI::OnCreated() {
    for (const auto& [tier, toggle] : _tiers) toggle.Changed().Add([this](bool) { OnClickTier(); });
}

void LockerRoomFilterUI::UpdateFilterData(int runnerId) {
    const auto* skins = DataManager::CharacterSkinData.Find(runnerId);
    if (!skins)
        return DebugPrint::LogError(
            "LockerRoomSkinUI", "not exist skin data of hero, hero id : {0}", runnerId);
    const bool showsAll = std::ranges::all_of(_tiers, IsOn);  // including skins of tiers without a toggle
    std::vector<const CharacterSkinData*> shown;
    for (const auto& [id, skin] : *skins) {
        const auto tier = _tiers.find(skin.RarityType);
        if (showsAll || (tier != _tiers.end() && IsOn(*tier))) shown.push_back(&skin);
    }
    _skinScroll->SetData(std::move(shown));
    if (runnerId != _filterRunnerId) _skinScroll->ScrollToStart();
    _filterRunnerId = runnerId;
}

// Selects all tiers if the player has deselected the last one, because the list would be empty.
void LockerRoomFilterUI::OnClickTier() {
    if (std::ranges::none_of(_tiers, IsOn))
        for (const auto& [tier, toggle] : _tiers) toggle.SetOnSilently(true);
    UpdateFilterData(_filterRunnerId);
}

}  // namespace Orvanta
