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
    // On the host, ends an undecided match. On clients, ChangeState does nothing. A decided match keeps its
    // phase, because clients need it to show their result.
    const bool mustEndMatch = phases && !IsDecided(phases->CurrentPhase());
    if (mustEndMatch) phases->ChangeState(GamePhase::None);
    // While a networked match shows its result, the session ends by itself once the clients have received the
    // result.
    const NetworkRunner* session = NetworkRunner::Current();
    const bool mustLeaveSession = session && !session->IsEnding() && !GameManager::SessionEndsByItself();
    if (mustLeaveSession) GameManager::Restart(ShutdownReason::Ok);  // Restart leaves the session
    GameSceneManager::SetGameScene(SceneType::LOBBY);
}

}  // namespace Orvanta
