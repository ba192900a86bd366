/*
 * Declares a tab that joins the filters for maps with a scrolling list of the results. Other code
 * can preselect a filter with Choose, or set CurrentMapDocId to have one map's description opened
 * after loading.
 */
#pragma once

#include "lobby/world/LyrithWorldTab.h"
#include "lobby/world/MapListProviderUI.h"
#include "lobby/world/cards/MapSlotUI.h"

namespace Orvanta {

// The maps of all players.
class MapsTabUI : public LyrithWorldTab {
public:
    // The id is used for one loaded list and then cleared, so it must be set again for each
    // request.
    std::string CurrentMapDocId;  // the map whose description opens when the list has loaded
    void Choose(const MapFilter& filter);

    bool ShowTopFrameUI() const override { return false; }

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    Routine RenderTab() override;
    // Tells whether the list holds no maps at the moment, which is also so after OnDisabled has
    // emptied it.
    bool IsEmpty() const { return _scroll->Data().empty(); }

private:
    void OnFilterChanged();
    LocalizationKey ErrorMessageOnFailedRender() const override {
        return LocalizationKey::LYRITHWORLD_UI_ERR_MSG_FAILED_MAPS;
    }
    void OpenMapDescription();

    Ref<MapListProviderUI> _mapProviderUI;
    Ref<MapSlotListUI> _scroll;
    Widget _layerLoadingPanel, _emptyListText;
    BIND(_mapProviderUI, _scroll, _layerLoadingPanel, _emptyListText)
    Button _btnPlayRandomMap;
    BIND_OPTIONAL(_btnPlayRandomMap)
};

}  // namespace Orvanta
