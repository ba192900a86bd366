/*
 * Makes sure that the options hold a region that is open, and asks the player only where there is
 * a choice. Decide awaits Choose, which opens the screen and waits for the task that
 * OnRegionSelect completes. Select rebuilds the whole list to move the mark to another region.
 */
#include "settings/RegionsUI.h"

#include <algorithm>

#include "account/OVServiceEndpointFactory.h"
#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/constants/GameConfigData.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(RegionsUI)

static const std::vector<std::string>& OpenRegions() {
    return DataManager::GameConfig->OpenRegions;
}

// Compares the names in lower case, because the player's options store the selected region like that.
static bool IsOpen(const std::string& storedRegion) {
    // Only the open names are lowered here, so the stored one must be in lower case already:
    // "asia" matches "Asia", but a stored "Asia" would match nothing.
    return std::ranges::count(OpenRegions(), storedRegion, &Lower) > 0;
}

bool RegionsUI::HasChoice() {
    return OpenRegions().size() > 1 && OVServiceEndpointFactory::HomeServer().empty();
}

Task<> RegionsUI::Decide() {
    UserDataManager& options = UserDataManager::Instance();
    if (IsOpen(options.GameOptionSaveData.SelectedRegion)) co_return;
    if (HasChoice()) {
        const Task<> choice = Choose();
        co_await choice;
    } else if (OpenRegions().size() == 1) {
        // A single region needs no question. With none open, or with several and a home server,
        // the selection stays as it is.
        options.SelectRegion(OpenRegions().front());
    }
}

void RegionsUI::ClearSelection() {
    if (HasChoice()) UserDataManager::Instance().GameOptionSaveData.SelectedRegion.clear();
}

Task<> RegionsUI::Choose() {
    const RegionsUI* screen = UIManager::Instance().OpenUI<RegionsUI>();
    if (!screen) throw std::runtime_error("the regions can't be shown");
    // Taken after the screen has opened, because OnOpen replaces the source.
    const Task<> choice = screen->_choice;
    co_await choice;
}

void RegionsUI::OnCreated() {
    _btnSelect.Clicked().Add(*this, &RegionsUI::OnRegionSelect);
}

void RegionsUI::OnEnabled() {
    StartListening();
    constexpr const char* noRegion = "";
    Select(noRegion);
}

Task<> RegionsUI::OnOpen() {
    UIManager::Instance().IsEscapeLocked = true;
    // Each opening needs a new source, since a completed one would end the next Choose at once.
    _choice = TaskSource<>();
    return {};
}

void RegionsUI::OnDisabled() {
    StopListening();
    if (UIManager::Exists()) UIManager::Instance().IsEscapeLocked = false;
}

void RegionsUI::Select(const std::string& region) {
    _selectedRegion = region;
    std::vector<RegionData> regions;
    for (const std::string& key : OpenRegions())
        regions.push_back({.RegionKey = key, .IsSelected = key == region});
    _regionListUI->SetData(std::move(regions));
    _btnSelect.SetInteractable(!region.empty());
}

void RegionsUI::OnRegionSelect() {
    UserDataManager::Instance().SelectRegion(_selectedRegion);
    UIManager::Instance().CloseUI<RegionsUI>();
    // This comes last, so that whoever awaits Decide finds the region stored and the screen
    // closed.
    _choice.Complete();
}

}  // namespace Orvanta
