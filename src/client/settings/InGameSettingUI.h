#pragma once

#include "match/phases/GamePhaseChangedEvent.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// The menu that the back key opens. During a race, the player can return to the lobby here. Otherwise, the
// player can quit the game.
class InGameSettingUI final : public PauseUI, Listener<GamePhaseChangedEvent> {
    bool IsCache() const override { return true; }
    bool IsOverlay() const override { return true; }

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { StopListening(); }
    void OnEvent(const GamePhaseChangedEvent& event) override;
    void OnReturnToLobbyClicked();
    void OnControlsClicked();
    void OnCloseClicked();

    Text _txtDesc;
    Button _btnReturnToLobby, _btnControls, _btnClose;
    BIND(_txtDesc, _btnReturnToLobby, _btnControls, _btnClose)
};

}  // namespace Orvanta
