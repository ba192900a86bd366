#include "tasks/TaskLoop.h"

#include "core/Clock.h"
#include "core/GameInstance.h"
#include "events/UncaughtError.h"
#include "tasks/Waits.h"

namespace Orvanta {

namespace {
PerGameInstance<TaskLoop> loop;
}

TaskLoop& Tasks() {
    return *loop;
}

TaskLoop::~TaskLoop() {
    for (detail::IntrusiveList<detail::Coroutine>& coroutines : _coroutines)
        while (detail::Coroutine* coroutine = coroutines.First()) coroutine->Discard();
}

void TaskLoop::PostFromAnyThread(std::function<void()> function) {
    const std::lock_guard lock(_postedGuard);
    _posted.push_back(std::move(function));
}

void TaskLoop::RunPosted() {
    std::vector<std::function<void()>> posted;
    {
        const std::lock_guard lock(_postedGuard);
        posted.swap(_posted);
    }
    for (const std::function<void()>& function : posted) {
        try {
            function();
        } catch (...) {
            LogUncaught("a function posted to the main loop");
        }
    }
}

void TaskLoop::Resume() {
    RunPosted();
    Resume(AfterUpdate);
}

// Ends the wait if its condition is met or throws an exception.
static void EndIfConditionIsMet(detail::Wait& wait) {
    // The condition is game code, which may drop all other references to the wait.
    detail::IntrusivePtr<detail::TaskState> state(&wait);
    std::exception_ptr error;
    try {
        if (!wait.IsConditionMet()) return;
    } catch (...) {
        error = std::current_exception();
    }
    detail::IntrusiveList<detail::Wait>::Remove(wait);
    detail::TaskState::Finish(std::move(state), std::move(error));
}

void TaskLoop::Resume(Phase phase) {
    const int64_t currentFrame = Time().FrameCount();
    // Waits that begin during this loop are added to _waiting, so they are first checked in the next frame.
    detail::IntrusiveList<detail::Wait> unchecked, checked;
    unchecked.TakeAllFrom(_waiting[phase]);
    while (detail::Wait* wait = unchecked.PopFirst()) {
        if (wait->Done()) continue;  // it was cancelled
        checked.Add(*wait);          // if the wait ends now, EndIfConditionIsMet removes it
        const bool beganInThisFrame = wait->StartFrame == currentFrame;
        if (phase == AtEndOfFrame || !beganInThisFrame) EndIfConditionIsMet(*wait);
    }
    _waiting[phase].Prepend(checked);
}

}  // namespace Orvanta
