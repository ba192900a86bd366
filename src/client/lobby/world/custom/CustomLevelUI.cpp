/*
 * Shows the list whose toggle is on or, while the search field has text, the result of the search.
 * Toggles and typing both lead to ShowMaps, which gets its maps from MapsToShow. `_search` holds
 * the search for the current text, and is stopped whenever the text or the chosen list changes.
 */
#include "lobby/world/custom/CustomLevelUI.h"

#include <ranges>

#include "core/Log.h"
#include "data/constants/GameConfigData.h"
#include "lobby/world/mine/CreateLevelPopupUI.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(CustomLevelUI)

void CustomLevelUI::OnCreated() {
    MapBrowserUI::OnCreated();
    _btnCreateLevel.Clicked().Add([] { UIManager::Instance().OpenUI<CreateLevelPopupUI>(); });
    _btnCreateLevel.SetActive(DataManager::IsOpen(OutGameContents::MapEditor));
    _toggles.at(LevelListType::Featured).SetOnSilently(true);
    for (const Toggle& toggle : std::views::values(_toggles))
        toggle.Changed().Add([this](bool isOn) {
            // Ignores the toggle that goes off, so that a switch between lists shows the maps
            // once.
            if (isOn) ShowSelectedList();
        });
}

// Ends the search, if there is one, and shows the list whose toggle is on.
void CustomLevelUI::ShowSelectedList() {
    _search.Stop();
    _inputSearchMap.SetSilently("");
    ShowMaps();
}

MapList CustomLevelUI::MapsToShow() const {
    if (!_inputSearchMap.Get().empty()) return _searchResult;
    for (const auto& [type, toggle] : _toggles)
        if (toggle.IsOn()) return LevelDataContainer::LevelSlotList(type);
    return {};
}

void CustomLevelUI::OnSearchChanged() {
    // Otherwise, a slow search for an older text could overwrite the result for the newer one.
    _search.Stop();
    if (_inputSearchMap.Get().empty())
        ShowMaps();
    else
        _search = SearchMap();
}

Routine CustomLevelUI::SearchMap() {
    const Task<MapList> call = LevelDataContainer::SearchMap(_inputSearchMap.Get());
    try {
        _searchResult = co_await call;
        ShowMaps();
    } catch (const std::exception&) {
        // `_searchResult` and the list on screen stay as they were.
        LogCurrentException("Map search failed");
    }
}

}  // namespace Orvanta
