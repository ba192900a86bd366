#include "tasks/TaskLoop.h"

#include "core/Clock.h"
#include "core/GameInstance.h"
#include "events/UncaughtError.h"
#include "tasks/Waits.h"

namespace Orvanta {

namespace {
const PerGame<TaskLoop> loop;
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

void TaskLoop::Resume(Phase phase) {
    const int64_t currentFrame = Time().FrameCount();
    // Waits that begin during this loop are added to _waiting, so they are first checked in the next frame.
    detail::IntrusiveList<detail::Wait> unchecked, unfinished;
    unchecked.TakeAllFrom(_waiting[phase]);
    while (detail::Wait* wait = unchecked.PopFirst()) {
        detail::IntrusivePtr<detail::TaskState> state(wait);  // keeps it alive: its predicate may cancel it
        if (wait->Done()) continue;
        // Only a wait for the end of the frame can end in the frame in which it began.
        const bool canEnd = phase == AtEndOfFrame || wait->StartFrame < currentFrame;
        bool isOver = false;
        std::exception_ptr error;
        try {
            isOver = canEnd && wait->IsConditionMet();
        } catch (...) {
            error = std::current_exception();
        }
        if (isOver || error)
            detail::TaskState::Finish(std::move(state), std::move(error));
        else if (!wait->Done())
            unfinished.Add(*wait);
    }
    // Put the unfinished waits back, in front of those that have begun during this loop.
    unfinished.TakeAllFrom(_waiting[phase]);
    _waiting[phase].TakeAllFrom(unfinished);
}

}  // namespace Orvanta
