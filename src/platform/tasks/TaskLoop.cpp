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
    const int64_t frame = phase == AfterUpdate ? Time().FrameCount() : std::numeric_limits<int64_t>::max();
    detail::IntrusiveList<detail::Wait> present, still;
    present.Append(_waiting[phase]);
    while (detail::Wait* next = present.PopFirst()) {
        detail::IntrusivePtr<detail::TaskState> wait(next);  // keeps it alive: its predicate may cancel it
        if (next->Done()) continue;
        bool over = false;
        std::exception_ptr error;
        try {
            over = next->StartFrame < frame && next->IsOver();
        } catch (...) {
            error = std::current_exception();
        }
        if (over || error)
            detail::TaskState::Finish(std::move(wait), std::move(error));
        else if (!next->Done())
            still.Add(*next);
    }
    still.Append(_waiting[phase]);
    _waiting[phase].Append(still);
}

}  // namespace Orvanta
