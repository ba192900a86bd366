#pragma once

#include "tutorial/ui/ITutorialUI.h"

namespace Orvanta {

// What a tutorial says in the middle of its race, which stands still meanwhile.
class InGameDialogUI final : public ITutorialUI<IDialogData> {
public:
    void Initialize(UIControlCommand<IDialogData>& command) override;
    void ExecuteUI() override { ShowPage(); }

private:
    void OnCreated() override;
    void OnDisabled() override;
    void OnClickDialog();
    void ShowPage();
    void OnLastPage();

    size_t _dialogIndex = 0;

    Text _txtMessage;
    Button _dialogBox, _blockRaycastCanvas, _skipButton;
    BIND(_txtMessage, _dialogBox, _blockRaycastCanvas, _skipButton)
};

}  // namespace Orvanta
