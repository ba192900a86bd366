#pragma once

#include "lobby/modes/GameModeSelectionSlotUI.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// A card for each mode. The chosen one is what the lobby's Play button leads to.
class GameModeSelectionUI final : public IBaseUI {
    void OnCreated() override;
    Task<> OnOpen() override;

    Button _btnBack;
    std::vector<Ref<GameModeSelectionSlotUI>> _slotUis;
    BIND(_btnBack, _slotUis)
};

}  // namespace Orvanta
