#pragma once

#include <array>

#include "match/players/Participant.h"
#include "presentation/items/PowerUpSlotUI.h"
#include "screens/Screen.h"

namespace Orvanta {

// Shows an item of a participant's deck with its level.
class LoadingPowerUpSlotUI final : public View {
public:
    void ShowPowerUp(const DeckItemNetworkStruct& deckItem);

private:
    Ref<PowerUpSlotUI> _slotUI;
    Text _txtPowerUpLevel;
    BIND(_slotUI, _txtPowerUpLevel)
};

// The card of a participant on the loading screen.
class LoadingGameInfoCharacterSlot final : public View {
public:
    void Set(const Participant& player);

private:
    Widget _localPlayerFrame;
    Image _imageCharacter, _mmrTierIcon;
    Text _textPlayerName, _textMMR, _textHeroLevel, _textMasteryLevel;
    std::array<Ref<LoadingPowerUpSlotUI>, Participant::DeckSize> _deckSlotUIs;
    BIND(_localPlayerFrame, _imageCharacter, _mmrTierIcon, _textPlayerName, _textMMR, _textHeroLevel,
        _textMasteryLevel, _deckSlotUIs)
};

}  // namespace Orvanta
