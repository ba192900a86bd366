#include "lobby/world/MapsTabUI.h"

#include <algorithm>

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
    struct VisibleWhileLoading {
        explicit VisibleWhileLoading(const Widget& widget) : _widget(widget) { _widget.SetActive(true); }
        ~VisibleWhileLoading() { _widget.SetActive(false); }
        Widget _widget;
    };
    _btnPlayRandomMap.SetActive(!GroupSessionManager::IsEnteredGroup());
    const VisibleWhileLoading loading(_layerLoadingPanel);
    _layerNothing.SetActive(false);
    const Task<MapList> call = _mapProviderUI->GetMapListTask();
    const MapList maps = co_await call;
    _scroll->SetData(maps);
    _layerNothing.SetActive(maps.empty());
    ShowCurrentMap();
}

void MapsTabUI::ShowCurrentMap() {
    const std::string docId = std::exchange(CurrentMapDocId, "");
    for (const MapSlotData& map : _scroll->Data())
        if (!docId.empty() && map.Entry.docid() == docId) return MapDetailPopupUI::Open(map);
}

}  // namespace Orvanta
