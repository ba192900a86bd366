#pragma once

#include "presentation/IBaseUI.h"

namespace Orvanta {

// Once, after the stage that opens the other themes: look what you can do now!
class FirstEnterLobbyDialogUI final : public IBaseUI {
    bool IsOverlay() const override { return true; }
    void OnCreated() override;

    Button _btnStages;
    BIND(_btnStages)
};

}  // namespace Orvanta
