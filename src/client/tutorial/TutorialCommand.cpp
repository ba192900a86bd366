/*
 * Keeps a step's completed state and its cancel source; a long step counts as completed once its
 * Do coroutine has finished.
 */
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

void TutorialCommand::SetIsCompleted(bool completed) {
    if (completed) OnCompleted.Call();
    _isCompleted = completed;
}

void TutorialCommand::Init() {
    // TutorialScenario::Init adds its callback after this, so without clearing, one completion
    // would advance it twice.
    OnCompleted.Clear();
    SetIsCompleted(false);
}

void TutorialCommand::Preload() {}

void TutorialCommand::Execute() {
    _isCompleted = false;
    _execution = {};
}

void TutorialCommand::Cancel() {
    _execution.Cancel();
}

void LongTutorialAction::Execute() {
    TutorialCommand::Execute();
    const Task<> execution = DoAndComplete();
    execution.ThrowIfFailed();  // the scenario handles the exception
}

Task<> LongTutorialAction::DoAndComplete() {
    const Task<> done = Do();
    co_await done;
    SetIsCompleted(true);
}

}  // namespace Orvanta
