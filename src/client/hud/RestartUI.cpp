/*
 * Passes clicks on the two restart buttons to the local InputController, and blocks a button for a
 * moment once its restart has been accepted. The save point button starts hidden, and
 * SavePointEvent then decides whether it is shown. The cost marks are set anew each time the
 * screen is enabled, since they depend on the type of the match.
 */
#include "hud/RestartUI.h"

#include "match/GameManager.h"
#include "simulation/input/InputController.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(RestartUI)

void RestartUI::OnCreated() {
    _btnRestart.Clicked().Add(*this, &RestartUI::OnClickRestart);
    _btnRestartSavePoint.Clicked().Add(*this, &RestartUI::OnClickRestartSavePoint);
    _btnRestartSavePoint.SetActive(false);
}

void RestartUI::OnEnabled() {
    StartListening();
    _btnRestart.SetInteractable(true);  // DisableForAMoment may have been interrupted
    _btnRestartSavePoint.SetInteractable(true);
    for (const Widget& cost : _costs) cost.SetActive(IsLifeUsingMatch(GameManager::Room().MatchType));
}

void RestartUI::OnEvent(const SavePointEvent& event) {
    // An event of any other type hides the button.
    _btnRestartSavePoint.SetActive(event.EventType == SavePointEvent::E::SavePointButtonOn);
}

void RestartUI::OnClickRestart() {
    InputController* runner = InputController::Local->Get();
    // If there is no runner or it refuses the restart, the button stays usable and the player can
    // click again at once.
    if (runner && runner->OnRestartActionStarted()) DisableForAMoment(_btnRestart);
}

void RestartUI::OnClickRestartSavePoint() {
    InputController* runner = InputController::Local->Get();
    if (runner && runner->OnRestartAtSavePointActionStarted()) DisableForAMoment(_btnRestartSavePoint);
}

Routine RestartUI::DisableForAMoment(Button button) {
    constexpr double seconds = 1.5;
    button.SetInteractable(false);
    co_await Delay(seconds);
    button.SetInteractable(true);
}

}  // namespace Orvanta
