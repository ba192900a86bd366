#pragma once

#include "events/EventBus.h"
#include "lobby/world/cards/MapCardUI.h"
#include "lobby/world/custom/LevelDataContainer.h"
#include "presentation/UIManager.h"

namespace Orvanta {

// A screen that lists maps of the LevelDataContainer. In the QML file of a derived class, the root item must
// be a `MapBrowser`.
class MapBrowserUI : public IBaseUI, Listener<LevelDataEvent> {
protected:
    void OnCreated() override;
    void ShowMaps();
    virtual MapList MapsToShow() const = 0;
    virtual void OnSearchChanged() { ShowMaps(); }

    Input _inputSearchMap;

private:
    void OnEnabled() override;
    void OnDisabled() override { StopListening(); }
    void OnEvent(const LevelDataEvent& /*levels*/) override { ShowMaps(); }
    Task<> OnOpen() override;
    // Hides the lobby's top bar, because this screen has its search field there.
    bool ShowTopFrameUI() const override { return false; }

    Button _btnClose, _btnRefresh;
    Ref<MapSlotListUI> _scroll;
    Widget _layerLoadingPanel, _emptyListText;
    BIND(_btnClose, _btnRefresh, _scroll, _layerLoadingPanel, _emptyListText, _inputSearchMap)
};

}  // namespace Orvanta
