/*
 * Lists the maps that match the chosen filters or the search text. _mapProviderUI turns the
 * player's choice into a request, RenderTab awaits the result, and _scroll shows it. A changed
 * filter moves the list back to its start and refreshes the tab.
 */
#include "lobby/world/MapsTabUI.h"

#include <algorithm>

#include "core/AtScopeExit.h"
#include "lobby/world/MapActions.h"
#include "lobby/world/MapDetailPopupUI.h"
#include "online/GroupSessionManager.h"

namespace Orvanta {

REGISTER_COMPONENT(MapsTabUI)

void MapsTabUI::OnCreated() {
    _mapProviderUI->Changed.Add(*this, &MapsTabUI::OnFilterChanged);
    _btnPlayRandomMap.Clicked().Add(&MapActions::PlayRandomMap);
}

void MapsTabUI::OnEnabled() {
    LyrithWorldTab::OnEnabled();
    _mapProviderUI->ClearSearch();
}

void MapsTabUI::OnDisabled() {
    LyrithWorldTab::OnDisabled();
    _scroll->SetData({});
}

void MapsTabUI::OnFilterChanged() {
    _scroll->ScrollToStart();
    Refresh();
}

void MapsTabUI::Choose(const MapFilter& filter) {
    _mapProviderUI->Choose(filter);
}

Routine MapsTabUI::RenderTab() {
    const bool isInParty = GroupSessionManager::IsEnteredGroup();
    _btnPlayRandomMap.SetActive(!isInParty);
    _emptyListText.SetActive(false);
    _layerLoadingPanel.SetActive(true);
    // Hides the panel whenever the coroutine ends, also if the request throws an exception.
    const AtScopeExit hideLoadingPanel([panel = _layerLoadingPanel] { panel.SetActive(false); });
    const Task<MapList> call = _mapProviderUI->GetMapListTask();
    const MapList maps = co_await call;
    _scroll->SetData(maps);
    _emptyListText.SetActive(maps.empty());
    // This must follow SetData, because OpenMapDescription searches the list in _scroll.
    if (!CurrentMapDocId.empty()) OpenMapDescription();
}

// Opens the description of the map with the id CurrentMapDocId, if the list contains it. Clears the id, so
// that later updates of the list don't open the description again.
void MapsTabUI::OpenMapDescription() {
    const MapList& maps = _scroll->Data();
    const auto requestedMap =
        std::ranges::find(maps, CurrentMapDocId, [](const MapSlotData& map) { return map.Entry.docid(); });
    // The search above needs the id, so it is cleared only afterwards. It is also cleared if no
    // map was found, so a missing map isn't looked for again.
    CurrentMapDocId.clear();
    if (requestedMap != maps.end()) MapDetailPopupUI::Open(*requestedMap);
}

}  // namespace Orvanta
