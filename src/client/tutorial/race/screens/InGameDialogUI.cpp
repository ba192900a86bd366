#include "tutorial/race/screens/InGameDialogUI.h"

#include "data/localization/LocalizationManager.h"
#include "ports/Controls.h"
#include "tutorial/race/screens/TutorialSkip.h"

namespace Orvanta {

REGISTER_COMPONENT(InGameDialogUI)

void InGameDialogUI::OnCreated() {
    _dialogBox.Clicked().Add(*this, &InGameDialogUI::OnClickDialog);
    _blockRaycastCanvas.Clicked().Add(*this, &InGameDialogUI::OnClickDialog);
    _skipButton.Clicked().Add([] { AskToSkipTutorial(); });
}

void InGameDialogUI::Initialize(UIControlCommand<IDialogData>& command) {
    ITutorialUI::Initialize(command);
    _dialogIndex = 0;
    _blockRaycastCanvas.SetActive(Parameter().BlockRaycast() != BlockRaycastType::None);
}

void InGameDialogUI::OnClickDialog() {
    ++_dialogIndex;
    ShowPage();
}

void InGameDialogUI::ShowPage() {
    const std::vector<std::string>& keys = Parameter().DialogKeys();
    if (_dialogIndex >= keys.size()) return OnLastPage();
    _txtMessage.Set(Controls->NameKeys(LocalizationManager::Get(keys[_dialogIndex])));
    if (_dialogIndex + 1 == keys.size() && Parameter().FinishImmediatelyOnLastLog()) OnLastPage();
}

void InGameDialogUI::OnLastPage() {
    if (Parameter().BlockRaycast() == BlockRaycastType::BlockExceptLast) _blockRaycastCanvas.SetActive(false);
    OnFinish();
}

// Who presses the back key has read it: the race goes on.
void InGameDialogUI::OnDisabled() {
    OnFinish();
}

}  // namespace Orvanta
