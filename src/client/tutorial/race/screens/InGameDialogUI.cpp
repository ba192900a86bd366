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
    return Controls->ReplaceActionPlaceholders(TutorialDialogUI::TextOf(key));
}

// A dialog that was closed with the back key counts as read, so the tutorial continues.
void InGameDialogUI::OnDisabled() {
    OnFinish();
}

}  // namespace Orvanta
