#pragma once

#include "tutorial/ui/TutorialDialogUI.h"

namespace Orvanta {

// The dialog of a tutorial during a race. The race is paused while the dialog is open.
class InGameDialogUI final : public TutorialDialogUI<IDialogData> {
private:
    void OnCreated() override;
    void OnDisabled() override;
    std::string TextOf(const std::string& key) const override;

    Button _skipButton;
    BIND(_txtMessage, _dialogBox, _blockRaycastCanvas, _skipButton)
};

}  // namespace Orvanta
