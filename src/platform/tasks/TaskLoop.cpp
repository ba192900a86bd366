#include "tasks/TaskLoop.h"

#include "core/Clock.h"
#include "core/Peer.h"
#include "events/UncaughtError.h"
#include "tasks/Waits.h"

namespace Orvanta {

namespace {
const PerPeer<TaskLoop> loop;
}

TaskLoop& Tasks() {
    return *loop;
}

TaskLoop::~TaskLoop() {
    for (detail::Ring<detail::Body>& bodies : _bodies)
        while (detail::Body* body = bodies.First()) body->Discard();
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
    Resume(AmongTasks);
}

void TaskLoop::Resume(Moment moment) {
    const int64_t frame = moment == AmongTasks ? Time().FrameCount() : std::numeric_limits<int64_t>::max();
    detail::Ring<detail::Wait> present, still;
    present.TakeAll(_waiting[moment]);
    while (detail::Wait* next = present.TakeFirst()) {
        detail::Held<detail::Job> wait(next);  // asking may cancel the very wait that is asked
        if (next->Done()) continue;
        bool over = false;
        std::exception_ptr error;
        try {
            over = next->Since < frame && next->Over();
        } catch (...) {
            error = std::current_exception();
        }
        if (over || error)
            detail::Job::Finish(std::move(wait), std::move(error));
        else if (!next->Done())
            still.Add(*next);
    }
    still.TakeAll(_waiting[moment]);
    _waiting[moment].TakeAll(still);
}

}  // namespace Orvanta
