#pragma once

#include "scenes/GameSceneManager.h"
#include "tutorial/TutorialInvoker.h"
#include "tutorial/ui/TutorialUIData.h"
#include "tutorial/ui/UIControlCommand.h"

namespace Orvanta {

// Base class of the dialogs and highlights of tutorials. If the player closes such a view in the lobby, for
// example with the back key, the tutorial is cancelled. In a race, the tutorial continues.
template <class Param>
class ITutorialUI : public IBaseUI {
public:
    virtual void Initialize(UIControlCommand<Param>& command) {
        _command = &command;
        _isFinished = false;
    }
    virtual void ExecuteUI() = 0;

    // Detaches the view from the command, so that the command can close it without ending the tutorial.
    // Returns false if the view belongs to another command.
    bool Release(const UIControlCommand<Param>& command) {
        if (_command.Get() != &command) return false;
        _command = nullptr;
        return true;
    }

protected:
    bool IsOverlay() const override { return true; }
    void OnDisabled() override {
        if (!_command) return;
        _command = nullptr;
        const bool hasPlayerClosedIt = GameSceneManager::CurrentSceneType() != SceneType::LOADING;
        if (hasPlayerClosedIt)
            CancelTutorial();
        else
            InterruptTutorial();
    }

    bool IsShown() const { return bool(_command); }
    const Param& Parameter() const { return _command->Parameter(); }
    bool IsFinished() const { return _isFinished; }
    void OnFinish() {
        if (!_command || _isFinished) return;
        _isFinished = true;
        _command->OnUIFinished();
    }
    static void CancelTutorial() {
        if (TutorialInvoker* invoker = TutorialInvoker::Instance()) invoker->CancelCurrentScenario();
    }
    // Ends the tutorial without the player's decision, so it starts again later.
    static void InterruptTutorial() {
        if (TutorialInvoker* invoker = TutorialInvoker::Instance()) invoker->InterruptCurrentScenario();
    }

private:
    Ref<UIControlCommand<Param>> _command;
    bool _isFinished = false;
};

}  // namespace Orvanta
