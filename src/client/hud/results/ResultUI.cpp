#include "hud/results/ResultUI.h"

#include "interfaces/Sounds.h"
#include "match/GameManager.h"
#include "match/players/PlayerManager.h"
#include "network/NetworkRunner.h"
#include "scenes/GameSceneManager.h"
#include "simulation/OV.h"

namespace Orvanta {

void ResultUI::PlayMusic() {
    Sounds->Play(SoundName::ResultMusic, SameClipPlayType::Skip);
}

void ResultUI::GoToLobby() {
    PlayerManager::ResetPlayerManager();
    IGamePhaseManager* phases = OV::GamePhaseManager->Get();
    // Ends the match. If the match is decided, keeps its phase, because clients need the phase to show their
    // result.
    if (phases && !IsDecided(phases->CurrentPhase())) phases->ChangeState(GamePhase::None);
    const NetworkRunner* session = NetworkRunner::Current();
    if (session && !session->IsEnding() && !GameManager::SessionEndsByItself())
        GameManager::Restart(ShutdownReason::Ok);
    GameSceneManager::SetGameScene(SceneType::LOBBY);
}

}  // namespace Orvanta
