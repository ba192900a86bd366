/*
 * Plays the transition and runs the stored callback when the OnSceneTransition event arrives.
 */
#include "presentation/popups/ScreenTransitionUI.h"

namespace Orvanta {

REGISTER_COMPONENT(ScreenTransitionUI)

void ScreenTransitionUI::OnCreated() {
    Self().When("OnSceneTransition", [this] { OnSceneTransition(); });
}

void ScreenTransitionUI::Play(std::function<void()> whenCovered) {
    _whenCovered = std::move(whenCovered);
    Self().Play("Transition");
}

void ScreenTransitionUI::OnSceneTransition() {
    // Empties the member before the call, so a callback that calls Play again keeps its new
    // callback.
    const std::function<void()> whenCovered = std::exchange(_whenCovered, {});
    if (whenCovered) whenCovered();
}

}  // namespace Orvanta
