/*
 * Shows a command's texts one page at a time and tells the command when they are through.
 * Initialize must come before ExecuteUI, because it attaches the command that supplies the data
 * and returns to the first page. Presses then advance the index until OnLastPage finishes the
 * dialog.
 */
#pragma once

#include "data/localization/LocalizationManager.h"
#include "loop/DesktopEvents.h"
#include "tutorial/ui/ITutorialUI.h"

namespace Orvanta {

// Base class of the dialogs of tutorials, which show texts page by page. Derived classes define where the
// dialog is on the screen.
template <std::derived_from<IDialogData> Param>
class TutorialDialogUI : public ITutorialUI<Param>, Listener<LanguageEvent> {
public:
    void Initialize(UIControlCommand<Param>& command) override {
        ITutorialUI<Param>::Initialize(command);
        _dialogIndex = 0;
        _blockRaycastCanvas.SetActive(Data().BlockRaycast() != BlockRaycastType::None);
    }
    void ExecuteUI() override { ShowPage(); }

protected:
    void OnCreated() override {
        for (const Button& button : {_dialogBox, _blockRaycastCanvas})
            button.Clicked().Add([this] {
                ++_dialogIndex;
                ShowPage();
            });
        this->StartListening();
    }
    virtual std::string TextOf(const std::string& key) const { return LocalizationManager::Get(key); }
    virtual void OnLastPage() {
        if (Data().BlockRaycast() == BlockRaycastType::BlockExceptLast) _blockRaycastCanvas.SetActive(false);
        this->OnFinish();
    }

    Text _txtMessage;
    Button _dialogBox, _blockRaycastCanvas;

private:
    const IDialogData& Data() const { return this->Parameter(); }
    void ShowPage() {
        const std::vector<TextKey>& keys = Data().DialogKeys();
        if (_dialogIndex >= keys.size()) return OnLastPage();
        ShowText();
        // With two pages, this finishes at index 1, as the second appears. Without the flag, the
        // next press makes the index 2, and the check above finishes.
        if (_dialogIndex + 1 == keys.size() && Data().FinishImmediatelyOnLastLog()) OnLastPage();
    }

    void ShowText() {
        const std::vector<TextKey>& keys = Data().DialogKeys();
        if (_dialogIndex < keys.size()) _txtMessage.Set(TextOf(keys[_dialogIndex]));
    }
    void OnEvent(const LanguageEvent&) override {
        // The texts are read through the command, so they can't be reached once the view is
        // detached.
        if (this->IsShown()) ShowText();
    }

    size_t _dialogIndex = 0;
};

}  // namespace Orvanta
