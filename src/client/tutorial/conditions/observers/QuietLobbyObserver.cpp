#include "tutorial/conditions/observers/QuietLobbyObserver.h"

#include "lobby/LobbyUI.h"
#include "online/GroupSessionManager.h"
#include "presentation/UIManager.h"
#include "tutorial/TutorialInvoker.h"

namespace Orvanta {

void QuietLobbyObserver::OnEvent(const FrameEndedEvent& frame) {
    const UIManager& screens = UIManager::Instance();
    _hasShownOne |= TutorialInvoker::IsPlayingTutorial();
    const bool wasQuiet = IsQuiet();
    // In a party, the other players would have to wait.
    const bool isAtRest = !_hasShownOne && !GroupSessionManager::IsEnteredGroup() &&
                          screens.IsOpenedUI<LobbyUI>() && screens.IsAtRest();
    _quietFor = isAtRest ? _quietFor + frame.Seconds : 0;
    if (IsQuiet() != wasQuiet) Notify();
}

}  // namespace Orvanta
