#include "lobby/world/LyrithWorldUI.h"

#include "data/constants/GameConfigData.h"
#include "lobby/TopFrameUI.h"
#include "online/GroupSessionManager.h"

namespace Orvanta {

REGISTER_COMPONENT(LyrithWorldUI)

void LyrithWorldUI::Open(LyrithWorldMenu menu, std::string mapDocId) {
    LyrithWorldUI* world = UIManager::Instance().OpenUI<LyrithWorldUI>();
    if (!world) return;
    // Parties can't run the daily puzzle, so they see the maps of all players instead.
    const bool isInParty = GroupSessionManager::IsEnteredGroup();
    if (menu == LyrithWorldMenu::DailyPuzzle && isInParty) menu = LyrithWorldMenu::Maps;
    // The list opens the map's description when it has loaded. An empty id opens none.
    MapsTabUI& mapList = menu == LyrithWorldMenu::MyMaps ? *world->_myMapsTab : *world->_mapsTab;
    mapList.CurrentMapDocId = std::move(mapDocId);
    world->SelectMenu(menu);
}

void LyrithWorldUI::OpenMaps(const MapFilter& filter) {
    Open(LyrithWorldMenu::Maps);
    if (const LyrithWorldUI* world = UIManager::Instance().GetUI<LyrithWorldUI>())
        world->_mapsTab->Choose(filter);
}

void LyrithWorldUI::OnCreated() {
    _btnBack.Clicked().Add([] { UIManager::Instance().CloseUI<LyrithWorldUI>(); });
    for (const auto& [menu, toggle] : _toggleMaps)
        toggle.Changed().Add([this, menu = menu](bool isOn) {
            Tab(menu).Self().SetActive(isOn);
            UIManager::Instance().RefreshUI<TopFrameUI>();  // not all tabs leave the top bar visible
        });
}

Task<> LyrithWorldUI::OnOpen() {
    _toggleMaps[LyrithWorldMenu::DailyPuzzle].SetActive(!GroupSessionManager::IsEnteredGroup());
    _toggleMaps[LyrithWorldMenu::MyMaps].SetActive(DataManager::IsOpen(OutGameContents::MapEditor));
    return {};
}

void LyrithWorldUI::Refresh() {
    for (const auto& [menu, toggle] : _toggleMaps) Tab(menu).Refresh();
}

LyrithWorldTab& LyrithWorldUI::Tab(LyrithWorldMenu menu) const {
    switch (menu) {
        case LyrithWorldMenu::DailyPuzzle:
            return *_dailyPuzzleTab;
        case LyrithWorldMenu::Maps:
            return *_mapsTab;
        default:
            return *_myMapsTab;
    }
}

void LyrithWorldUI::SelectMenu(LyrithWorldMenu menu) {
    _toggleMaps.at(menu).SetOn(true);
    // SetOn only refreshes a tab that wasn't selected before. Two refreshes in a frame cause only one
    // request.
    Tab(menu).Refresh();
}

bool LyrithWorldUI::ShowTopFrameUI() const {
    for (const auto& [menu, toggle] : _toggleMaps)
        if (toggle.IsOn()) return Tab(menu).ShowTopFrameUI();
    return true;
}

}  // namespace Orvanta
