#pragma once

#include "events/Callbacks.h"
#include "objects/Component.h"
#include "tasks/Cancel.h"
#include "tasks/Task.h"

namespace Orvanta {

// One thing that a tutorial does: says something, points somewhere, waits. `content/tutorials` lists them in their order.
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
    void SetIsCompleted(bool completed);  // true leads on to the next command before it returns

    virtual void Init();     // when its tutorial begins and when it is over: leaves nothing on the screen
    virtual void Preload();  // when its tutorial begins
    virtual void Execute();  // when its turn has come
    virtual void Cancel();   // when the tutorial ends early

protected:
    // Ends the waits that have it when the tutorial ends early, and when the command is executed again.
    CancelToken WhileExecuted() const { return _execution.Token(); }

private:
    bool _isCompleted = false;
    CancelSource _execution;
};

// One that is done at once.
class TutorialAction : public TutorialCommand {
    void Execute() final {
        TutorialCommand::Execute();
        Do();
        SetIsCompleted(true);
    }
    virtual void Do() = 0;
};

// One that takes a while. After each wait the runner, or a screen, may be gone.
class LongTutorialAction : public TutorialCommand {
    void Execute() final;
    virtual Task<> Do() = 0;
    Task<> DoAll();
};

}  // namespace Orvanta
