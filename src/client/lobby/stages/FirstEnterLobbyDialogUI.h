#pragma once

#include "presentation/IBaseUI.h"

namespace Orvanta {

// Shown once, after the player has cleared the stage that unlocks the other themes.
class FirstEnterLobbyDialogUI final : public IBaseUI {
    bool IsOverlay() const override { return true; }
    void OnCreated() override;

    Button _btnStages;
    BIND(_btnStages)
};

}  // namespace Orvanta
