#pragma once

#include "lobby/world/MapsTabUI.h"

namespace Orvanta {

// The maps that the player has built, and where another one begins.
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

    bool _hasJustCome = false;  // the player; who has no maps begins with the first one
    Button _btnCreateMap;
    BIND(_btnCreateMap)
};

}  // namespace Orvanta
