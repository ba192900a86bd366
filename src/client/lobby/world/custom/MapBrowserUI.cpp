#include "lobby/world/custom/MapBrowserUI.h"

#include "level/storage/MapDownloadManager.h"
#include "lobby/TopFrameUI.h"

namespace Orvanta {

static Task<> Reload(void (*clear)()) {
    if (LevelDataContainer::IsLoading()) return {};
    MapDownloadManager::Instance().Clear();  // pictures that couldn't be fetched are asked for again
    clear();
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

// The search stands where the frame does.
void MapBrowserUI::OnEvent(const UIDepthChangeEvent& change) {
    if (change.CurrentUI == this) TopFrameUI::Active(false);
}

Task<> MapBrowserUI::OnOpen() {
    return Reload(&LevelDataContainer::ClearMyLevelList);
}

void MapBrowserUI::OnClose() {
    TopFrameUI::Active(true);
}

void MapBrowserUI::ShowMaps() {
    const bool isLoading = LevelDataContainer::IsLoading();
    const MapList maps = isLoading ? MapList() : MapsToShow();
    _layerLoadingPanel.SetActive(isLoading);
    _layerNothing.SetActive(!isLoading && maps.empty());
    _scroll->ScrollToStart();
    _scroll->SetData(maps);
}

}  // namespace Orvanta
