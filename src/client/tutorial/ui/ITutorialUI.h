#pragma once

#include "scenes/GameSceneManager.h"
#include "tutorial/TutorialInvoker.h"
#include "tutorial/ui/TutorialUIData.h"
#include "tutorial/ui/UIControlCommand.h"

namespace Orvanta {

// A view in which a tutorial speaks or points. Whoever closes it, with the back key for example, leaves the tutorial.
template <class Param>
class ITutorialUI : public IBaseUI {
public:
    virtual void Initialize(UIControlCommand<Param>& command) {
        _command = &command;
        _isFinished = false;
    }
    virtual void ExecuteUI() = 0;

    // It may be closed for this command; false if it belongs to another one.
    bool Release(const UIControlCommand<Param>& command) {
        if (_command.Get() != &command) return false;
        _command = nullptr;
        return true;
    }

protected:
    bool IsOverlay() const override { return true; }
    void OnDisabled() override {
        if (_command) {
            _command = nullptr;
            GameSceneManager::CurrentSceneType() == SceneType::LOADING ? Interrupt() : Leave();
        }
    }

    bool IsShown() const { return bool(_command); }
    const Param& Parameter() const { return _command->Parameter(); }
    bool IsFinished() const { return _isFinished; }
    void OnFinish() {
        if (_command && !std::exchange(_isFinished, true)) _command->OnUIFinished();
    }
    static void Leave() {
        if (TutorialInvoker* invoker = TutorialInvoker::Instance()) invoker->CancelCurrentScenario();
    }
    // It wasn't the player, so they will see it again.
    static void Interrupt() {
        if (TutorialInvoker* invoker = TutorialInvoker::Instance()) invoker->InterruptCurrentScenario();
    }

private:
    Ref<UIControlCommand<Param>> _command;
    bool _isFinished = false;
};

}  // namespace Orvanta
