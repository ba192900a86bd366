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

// Calls the condition of a wait. Returns true if the wait ends now, because its condition is met or has
// thrown an exception. Stores the exception in `error`.
static bool CallCondition(detail::Wait& wait, std::exception_ptr& error) {
    try {
        return wait.IsConditionMet();
    } catch (...) {
        error = std::current_exception();
        return true;
    }
}

void TaskLoop::Resume(Phase phase) {
    const int64_t currentFrame = Time().FrameCount();
    // Waits that begin during this loop are added to _waiting, so they are first checked in the next frame.
    // The lists don't own the waits: a wait that is destroyed leaves its list.
    detail::IntrusiveList<detail::Wait> unchecked, unfinished;
    unchecked.TakeAllFrom(_waiting[phase]);
    while (detail::Wait* wait = unchecked.PopFirst()) {
        const bool wasCancelled = wait->Done();  // nothing else ends a wait that is still in the list
        if (wasCancelled) continue;
        // The condition is game code, which may cancel this wait and drop all other references to it.
        detail::IntrusivePtr<detail::TaskState> state(wait);
        // If a wait began earlier in this frame, it can end now only if it waits for the end of the frame.
        const bool isForEndOfFrame = phase == AtEndOfFrame;
        const bool beganInThisFrame = wait->StartFrame == currentFrame;
        const bool canEnd = isForEndOfFrame || !beganInThisFrame;
        std::exception_ptr error;
        if (canEnd && CallCondition(*wait, error))
            detail::TaskState::Finish(std::move(state), std::move(error));
        else if (!wait->Done())
            unfinished.Add(*wait);
    }
    _waiting[phase].Prepend(unfinished);
}

}  // namespace Orvanta
