#pragma once

#include "lobby/modes/GameModeSelectionSlotUI.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Shows a card for each mode. The lobby's Play button starts the selected one.
class GameModeSelectionUI final : public IBaseUI {
    void OnCreated() override;
    Task<> OnOpen() override;

    Button _btnBack;
    std::vector<Ref<GameModeSelectionSlotUI>> _slotUis;
    BIND(_btnBack, _slotUis)
};

}  // namespace Orvanta
