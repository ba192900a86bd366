#include "level/spawner/LevelSpawner.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "show/Visual.h"

namespace Orvanta {

// A race's lights. They go on when the runners get ready, and out behind the winners on their stage.
class EnvironmentController final : public Component, Listener<GamePhaseChangedEvent> {
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const GamePhaseChangedEvent& event) override;
};
REGISTER_COMPONENT(EnvironmentController)

void EnvironmentController::OnEvent(const GamePhaseChangedEvent& event) {
    using enum GamePhase;
    const bool isDark = event.Phase == Introduction || event.Phase == GameResult;
    Visual* background = LevelSpawner::Background->Get();
    if (background && (isDark || event.Phase == Countdown)) background->Set("lit", isDark ? 0 : 1);
}

}  // namespace Orvanta
