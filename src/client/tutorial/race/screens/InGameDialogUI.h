#pragma once

#include "tutorial/ui/TutorialDialogUI.h"

namespace Orvanta {

// What a tutorial says in the middle of its race, which stands still meanwhile.
class InGameDialogUI final : public TutorialDialogUI<IDialogData> {
private:
    void OnCreated() override;
    void OnDisabled() override;
    std::string TextOf(const std::string& key) const override;

    Button _skipButton;
    BIND(_txtMessage, _dialogBox, _blockRaycastCanvas, _skipButton)
};

}  // namespace Orvanta
