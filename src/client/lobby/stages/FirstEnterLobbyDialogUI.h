#pragma once

#include "presentation/IBaseUI.h"

namespace Orvanta {

// Announces that the stages of all themes are unlocked. Shown once, after the player has cleared the stage
// that unlocks them.
class FirstEnterLobbyDialogUI final : public IBaseUI {
    bool IsOverlay() const override { return true; }
    void OnCreated() override;

    Button _btnStages;
    BIND(_btnStages)
};

}  // namespace Orvanta
