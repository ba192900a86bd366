#include <nlohmann/json.hpp>

#include "animation/Animator.h"
#include "assets/Assets.h"
#include "data/constants/GameConfigData.h"
#include "data/heroes/CharacterSkinData.h"
#include "interfaces/Screens.h"
#include "match/GameModeManager.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "match/players/PlayerManager.h"
#include "match/stages/PosingRunner.h"
#include "objects/GameObject.h"
#include "objects/templates/Template.h"
#include "tasks/Routine.h"
#include "tasks/Waits.h"

namespace Orvanta {

// Shows the winners' stage and its camera when the match is over. They stay after the session has ended.
class GameResultCameraController final : public Component, Listener<GamePhaseChangedEvent> {
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const GamePhaseChangedEvent& event) override;
    void SpawnResultCharacters();
    void PlayWinTimeline(const InactivePlayer& winner) const;
    Routine ActivateResultCamera();

    Ref<GameObject> _stage;
    std::vector<Ref<GameObject>> _points;  // where the runners stand, the winner first
    Asset<Template> _runner;               // the template for each of these runners
    TEMPLATE_FIELDS(_stage, _points, _runner)
};
REGISTER_COMPONENT(GameResultCameraController)

void GameResultCameraController::OnEvent(const GamePhaseChangedEvent& event) {
    if (event.Phase != GamePhase::GameResult) return;
    SpawnResultCharacters();
    ActivateResultCamera();
}

void GameResultCameraController::SpawnResultCharacters() {
    const auto players = PlayerManager::RankOrderedPlayers(GameModeManager::Instance().ModeType());
    for (size_t place = 0; place < std::min(players.size(), _points.size()); ++place) {
        Animator* animator = CreatePosingRunner(*_runner, players[place], *_points[place]);
        if (!animator) continue;
        constexpr int winnerPose = 1, loserPose = 4;
        animator->Set("VictoryRank", place == 0 ? winnerPose : loserPose);
        animator->SetTrigger("Victory");
    }
    if (!players.empty()) PlayWinTimeline(players.front());
}

// Shows the victory scene of the winner's skin, if the skin has one. The scene's own camera replaces that of
// the stage, because it has a higher priority.
void GameResultCameraController::PlayWinTimeline(const InactivePlayer& winner) const {
    const CharacterSkinData* skin = DataManager::GetSkin(winner.SkinID, winner.HeroID);
    if (skin && !skin->WinningTimeline.empty())
        Assets().Load<Template>(skin->WinningTimeline)->Create(_stage.Get());
}

Routine GameResultCameraController::ActivateResultCamera() {
    _stage->SetActive(true);
    co_await Delay(DataManager::GameConfig->ResultRunnerUiShowDelayTime);
    Screens->Open("InGameResultRunnerUI", {});
}

}  // namespace Orvanta
