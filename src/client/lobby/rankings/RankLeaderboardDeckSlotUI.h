#pragma once

#include "presentation/loading/LoadingGameInfoCharacterSlot.h"

namespace Orvanta {

// An item in a player's deck. A click opens its description.
class RankLeaderboardDeckSlotUI final : public View {
public:
    void Refresh(const DeckItemNetworkStruct& deckItem);

private:
    void OnCreated() override;

    DeckItemNetworkStruct _deckItem;

    Button _slotBtn;
    Ref<LoadingPowerUpSlotUI> _powerUpSlotUI;
    BIND(_slotBtn, _powerUpSlotUI)
};

}  // namespace Orvanta
