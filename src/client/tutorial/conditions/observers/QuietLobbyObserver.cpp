#include "tutorial/conditions/observers/QuietLobbyObserver.h"

#include "lobby/LobbyUI.h"
#include "online/GroupSessionManager.h"
#include "presentation/UIManager.h"
#include "tutorial/TutorialInvoker.h"

namespace Orvanta {

void QuietLobbyObserver::OnEvent(const FrameEndedEvent& frame) {
    const UIManager& screens = UIManager::Instance();
    _hasPlayedTutorial |= TutorialInvoker::IsPlayingTutorial();
    const bool wasQuiet = IsQuiet();
    // In a party, the other players would have to wait.
    const bool isAtRest = !_hasPlayedTutorial && !GroupSessionManager::IsEnteredGroup() &&
                          screens.IsOpenedUI<LobbyUI>() && screens.IsAtRest();
    _quietTime = isAtRest ? _quietTime + frame.Seconds : 0;
    if (IsQuiet() != wasQuiet) Notify();
}

}  // namespace Orvanta
