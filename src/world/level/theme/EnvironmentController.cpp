#include "level/spawner/LevelSpawner.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "show/Visual.h"

namespace Orvanta {

// Switches the light of the level off while the introduction or the results are shown, and on when the
// countdown begins.
class EnvironmentController final : public Component, Listener<GamePhaseChangedEvent> {
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const GamePhaseChangedEvent& event) override;
};
REGISTER_COMPONENT(EnvironmentController)

void EnvironmentController::OnEvent(const GamePhaseChangedEvent& event) {
    using enum GamePhase;
    const bool switchesOff = event.Phase == Introduction || event.Phase == GameResult;
    const bool switchesOn = event.Phase == Countdown;
    Visual* background = LevelSpawner::Background->Get();
    if (background && (switchesOff || switchesOn)) background->Set("lit", switchesOn ? 1 : 0);
}

}  // namespace Orvanta
