#include "lobby/lockerroom/LockerRoomFilterUI.h"

#include <algorithm>

#include "foundations/DebugPrint.h"

namespace Orvanta {

REGISTER_COMPONENT(LockerRoomFilterUI)
REGISTER_COMPONENT(LockerRoomSkinUI)

static bool IsSelected(const std::pair<const RarityType, Toggle>& tierAndToggle) {
    return tierAndToggle.second.IsOn();
}

void LockerRoomFilterUI::OnCreated() {
    for (const auto& [tier, toggle] : _tierToggles) toggle.Changed().Add([this](bool) { OnClickTier(); });
}

// Lists the runner's skins of the selected tiers.
void LockerRoomFilterUI::UpdateFilterData(int runnerId) {
    const auto* skins = DataManager::CharacterSkinData.Find(runnerId);
    if (!skins)
        return DebugPrint::LogError(
            "LockerRoomSkinUI", "not exist skin data of hero, hero id : {0}", runnerId);
    // If all tiers are selected, the list also has the skins of tiers that have no toggle.
    const bool areAllSelected = std::ranges::all_of(_tierToggles, IsSelected);
    std::vector<const CharacterSkinData*> shownSkins;
    for (const auto& [skinId, skin] : *skins) {
        const RarityType tier = skin.RarityType;
        const auto tierAndToggle = _tierToggles.find(tier);
        const bool isTierSelected = tierAndToggle != _tierToggles.end() && IsSelected(*tierAndToggle);
        if (areAllSelected || isTierSelected) shownSkins.push_back(&skin);
    }
    _skinScroll->SetData(std::move(shownSkins));
    if (runnerId != _filterRunnerId) _skinScroll->ScrollToStart();
    _filterRunnerId = runnerId;
}

// If the player has deselected the last selected tier, selects all tiers, because the list would be empty.
void LockerRoomFilterUI::OnClickTier() {
    if (std::ranges::none_of(_tierToggles, IsSelected))
        for (const auto& [tier, toggle] : _tierToggles) toggle.SetOnSilently(true);
    UpdateFilterData(_filterRunnerId);
}

}  // namespace Orvanta
