#include "lobby/world/custom/MapBrowserUI.h"

#include "level/storage/MapDownloadManager.h"

namespace Orvanta {

// Calls `clearLists`, which clears some or all lists, and requests these lists again. Does nothing if the
// lists are already being loaded.
static Task<> Reload(void (*clearLists)()) {
    if (LevelDataContainer::IsLoading()) return {};
    MapDownloadManager::Instance().Clear();
    clearLists();
    return LevelDataContainer::Build();
}

void MapBrowserUI::OnCreated() {
    _btnClose.Clicked().Add([this] { UIManager::Instance().CloseUI(*this); });
    _btnRefresh.Clicked().Add([] { Reload(&LevelDataContainer::ClearAllLevelList); });
    _inputSearchMap.Changed().Add([this](const std::string&) { OnSearchChanged(); });
}

void MapBrowserUI::OnEnabled() {
    StartListening();
    ShowMaps();
}

Task<> MapBrowserUI::OnOpen() {
    return Reload(&LevelDataContainer::ClearMyLevelList);
}

void MapBrowserUI::ShowMaps() {
    const bool isLoading = LevelDataContainer::IsLoading();
    const MapList maps = isLoading ? MapList() : MapsToShow();
    _layerLoadingPanel.SetActive(isLoading);
    _emptyListText.SetActive(!isLoading && maps.empty());
    _scroll->ScrollToStart();
    _scroll->SetData(maps);
}

}  // namespace Orvanta
