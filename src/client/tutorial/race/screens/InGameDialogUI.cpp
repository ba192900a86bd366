#include "tutorial/race/screens/InGameDialogUI.h"

#include "interfaces/Controls.h"
#include "tutorial/race/screens/TutorialSkip.h"

namespace Orvanta {

REGISTER_COMPONENT(InGameDialogUI)

void InGameDialogUI::OnCreated() {
    TutorialDialogUI::OnCreated();
    _skipButton.Clicked().Add([] { AskToSkipTutorial(); });
}

std::string InGameDialogUI::TextOf(const std::string& key) const {
    return Controls->NameKeys(TutorialDialogUI::TextOf(key));
}

// Who presses the back key has read it: the race goes on.
void InGameDialogUI::OnDisabled() {
    OnFinish();
}

}  // namespace Orvanta
