#include <algorithm>

#include "animation/Animator.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "match/players/PlayerManager.h"
#include "match/stages/PosingRunner.h"
#include "objects/GameObject.h"
#include "objects/templates/Template.h"

namespace Orvanta {

// Shows the start stage with its own camera before a crown chase. On this stage, all runners stand side by
// side and greet until the countdown begins.
class GameStartCameraController final : public Component, Listener<GamePhaseChangedEvent> {
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const GamePhaseChangedEvent& event) override;
    void SpawnLobbyCharacters();

    Ref<GameObject> _stage;
    std::vector<Ref<GameObject>> _points;  // where the runners stand
    Asset<Template> _runner;
    TEMPLATE_FIELDS(_stage, _points, _runner)
};
REGISTER_COMPONENT(GameStartCameraController)

void GameStartCameraController::OnEvent(const GamePhaseChangedEvent& event) {
    const bool isShown = event.Phase == GamePhase::ReadyCamera;
    if (isShown) SpawnLobbyCharacters();
    _stage->SetActive(isShown);
}

void GameStartCameraController::SpawnLobbyCharacters() {
    for (const Ref<GameObject>& point : _points)
        for (GameObject* previousRunner : std::vector(point->Children())) previousRunner->Destroy();
    const auto players = PlayerManager::TotalPlayers();
    for (size_t i = 0; i < std::min(players.size(), _points.size()); ++i)
        if (Animator* animator = CreatePosingRunner(*_runner, players[i], *_points[i]))
            animator->Play("Greet");
}

}  // namespace Orvanta
