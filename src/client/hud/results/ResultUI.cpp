#include "hud/results/ResultUI.h"

#include "match/GameManager.h"
#include "match/players/PlayerManager.h"
#include "network/NetworkRunner.h"
#include "ports/Sounds.h"
#include "scenes/GameSceneManager.h"
#include "simulation/OV.h"

namespace Orvanta {

void ResultUI::PlayMusic() {
    Sounds->Play(SoundName::ResultMusic, SameClipPlayType::Skip);
}

void ResultUI::GoToLobby() {
    PlayerManager::ResetPlayerManager();
    if (IGamePhaseManager* phases = OV::GamePhaseManager->Get()) phases->ChangeState(GamePhase::None);
    if (const NetworkRunner* session = NetworkRunner::Current(); session && !session->IsEnding())
        GameManager::Restart(ShutdownReason::Ok);
    GameSceneManager::SetGameScene(SceneType::LOBBY);
}

}  // namespace Orvanta
