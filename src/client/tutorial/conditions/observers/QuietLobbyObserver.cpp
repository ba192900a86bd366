#include "tutorial/conditions/observers/QuietLobbyObserver.h"

#include "lobby/LobbyUI.h"
#include "online/GroupSessionManager.h"
#include "presentation/UIManager.h"
#include "tutorial/TutorialInvoker.h"

namespace Orvanta {

void QuietLobbyObserver::OnEvent(const FrameEndedEvent& frame) {
    const UIManager& screens = UIManager::Instance();
    // Only one tutorial starts each time that the player comes to the lobby.
    if (TutorialInvoker::IsPlayingTutorial()) _hasPlayedTutorialInScene = true;
    const bool isOnlyLobbyOpen = screens.IsOpenedUI<LobbyUI>() && screens.IsAtRest();
    // No tutorial starts in a party, because the other players would have to wait for its end.
    const bool isInParty = GroupSessionManager::IsEnteredGroup();
    const bool canStartTutorial = isOnlyLobbyOpen && !isInParty && !_hasPlayedTutorialInScene;
    const bool wasQuietLongEnough = IsQuietLongEnough();
    _quietTime = canStartTutorial ? _quietTime + frame.Seconds : 0;
    if (IsQuietLongEnough() != wasQuietLongEnough) Notify();
}

}  // namespace Orvanta
