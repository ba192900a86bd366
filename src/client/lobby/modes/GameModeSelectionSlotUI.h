#pragma once

#include "events/EventBus.h"
#include "lobby/modes/SelectedMode.h"
#include "online/GroupSessionManager.h"
#include "screens/Screen.h"

namespace Orvanta {

// A card on the screen of modes: the mode's picture, name and rules.
class GameModeSelectionSlotUI final : public View, Listeners<GameModeSelectionButtonEvent, GroupLobbyEvent> {
public:
    void Set(int cardIndex);  // hides this object if there is no such card

private:
    void OnCreated() override;
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const GameModeSelectionButtonEvent& /*choice*/) override { MarkIfSelected(); }
    void OnEvent(const GroupLobbyEvent& /*party*/) override { MarkIfSelected(); }
    void MarkIfSelected() const;
    void OnSlot();
    void OnHelp();

    int _id = SelectedMode::NoCard;  // the index of the card

    Image _imgBg;
    Text _txtTitle, _txtRules, _txtPlayerCount;
    Button _btnHelp, _btnSlot;
    Widget _selectedRoot;
    BIND(_imgBg, _txtTitle, _txtRules, _txtPlayerCount, _btnHelp, _btnSlot, _selectedRoot)
};

}  // namespace Orvanta
