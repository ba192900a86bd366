#pragma once

#include "events/Callbacks.h"
#include "objects/Component.h"
#include "tasks/Cancel.h"
#include "tasks/Task.h"

namespace Orvanta {

// A step of a tutorial, such as a dialog, a highlight or a wait. The files in `content/tutorials` list the
// commands in their order.
//
//     class AwaitDelayCommand final : public LongTutorialAction {
//         Task<> Do() override { co_await Delay(_delayDuration, WhileExecuted()); }
//
//         float _delayDuration = 0;
//         TEMPLATE_FIELDS(_delayDuration)
//     };
//     REGISTER_COMPONENT(AwaitDelayCommand)  // in AwaitDelayCommand.cpp
class TutorialCommand : public Component {
public:
    Callbacks<> OnCompleted;

    bool IsCompleted() const { return _isCompleted; }
    void SetIsCompleted(bool completed);  // true executes the next command before this returns

    // Resets the command, and removes what it shows. Called before the tutorial starts and after it ends.
    virtual void Init();
    virtual void Preload();  // called when the tutorial starts
    virtual void Execute();  // called when it is the command's turn
    virtual void Cancel();   // called when the tutorial ends early

protected:
    // Returns a cancel token for the command's waits. It is cancelled when the tutorial ends early, and when
    // the command is executed again.
    CancelToken WhileExecuted() const { return _execution.Token(); }

private:
    bool _isCompleted = false;
    CancelSource _execution;
};

// A command that is completed at once.
class TutorialAction : public TutorialCommand {
    void Execute() final {
        TutorialCommand::Execute();
        Do();
        SetIsCompleted(true);
    }
    virtual void Do() = 0;
};

// A command that takes some time. After each wait in Do, the runner or a screen may no longer exist.
class LongTutorialAction : public TutorialCommand {
    void Execute() final;
    virtual Task<> Do() = 0;
    Task<> DoAndComplete();
};

}  // namespace Orvanta
