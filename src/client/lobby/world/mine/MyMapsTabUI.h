#pragma once

#include "lobby/world/MapsTabUI.h"

namespace Orvanta {

// The player's own maps, and the button that creates a new one.
class MyMapsTabUI final : public MapsTabUI {
public:
    bool ShowTopFrameUI() const override { return true; }

private:
    void OnCreated() override;
    void OnEnabled() override;
    Routine RenderTab() override;
    LocalizationKey ErrorMessageOnFailedRender() const override {
        return LocalizationKey::LYRITHWORLD_UI_ERR_MSG_FAILED_MY_MAPS;
    }

    // True while the tab loads its list for the first time since it was shown. If this list is empty, the
    // button that creates a map gets the focus.
    bool _isFirstLoad = false;
    Button _btnCreateMap;
    BIND(_btnCreateMap)
};

}  // namespace Orvanta
