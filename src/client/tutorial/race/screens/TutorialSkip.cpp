/*
 * Hands Skip to the question dialog as a callback, so opening the question doesn't yet cancel
 * anything.
 */
#include "tutorial/race/screens/TutorialSkip.h"

#include "data/localization/LocalizationManager.h"
#include "hosted/Analytics.h"
#include "hud/results/ResultUI.h"
#include "presentation/popups/CommonDialogUI.h"
#include "tutorial/TutorialInvoker.h"

namespace Orvanta {

static void Skip() {
    Analytics::LogEvent("ov_tutorial_skip");
    // Without an invoker there is no scenario to cancel, but the lobby still opens.
    if (TutorialInvoker* tutorials = TutorialInvoker::Instance()) tutorials->CancelCurrentScenario();
    ResultUI::GoToLobby();
}

void AskToSkipTutorial() {
    CommonDialogUI::Open(LocalizationManager::Get("tutorial_skip_question"), &Skip);
}

}  // namespace Orvanta
