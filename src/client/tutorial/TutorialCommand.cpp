#include "tutorial/TutorialCommand.h"

namespace Orvanta {

void TutorialCommand::SetIsCompleted(bool completed) {
    if (completed) OnCompleted.Call();
    _isCompleted = completed;
}

void TutorialCommand::Init() {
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

}  // namespace Orvanta
