/*
 * Forwards events about the bar to the row of players, shows or hides the canvas, and opens the
 * pause screen from the settings button.
 */
#include "hud/bar/TopBarUI.h"

#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(TopBarUI)

void TopBarUI::OnCreated() {
    _buttonSetting.Clicked().Add(*this, &TopBarUI::OnSettingClicked);
}

void TopBarUI::OnEnabled() {
    StartListening();
    // Fills the row at once, so that it doesn't stay outdated until the next UpdatePlayer event.
    _racePositionUI->UpdatePlayer();
}

void TopBarUI::OnSettingClicked() {
    UIManager::Instance().OpenUI<PauseUI>();
}

void TopBarUI::OnEvent(const TobBarUIEvent& event) {
    switch (event.EventType) {
        using enum TobBarUIEvent::E;
        case On:
            return _canvas.SetActive(true);
        case Off:
            return _canvas.SetActive(false);
        case UpdatePlayer:
            return _racePositionUI->UpdatePlayer();
        case UpdateByLife:
            return _racePositionUI->UpdateOrderByLife();
        case UpdateInputAgent:  // the bar doesn't depend on which runner the player controls
            return;
    }
}

}  // namespace Orvanta
