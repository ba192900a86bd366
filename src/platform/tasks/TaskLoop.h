#pragma once

#include <functional>
#include <limits>
#include <mutex>
#include <vector>

#include "tasks/TaskState.h"

namespace Orvanta {

namespace detail {
class Wait;
}

// Resumes the tasks and routines of a game instance at two points of each frame: after the OnUpdate of all
// components, and at the end of the frame. Tasks are resumed in the order in which they began to wait. If a
// task begins to wait while the loop resumes other tasks at the same point, its wait is first checked in the
// next frame.
class TaskLoop {
public:
    ~TaskLoop();  // destroys the frames of unfinished coroutines

    void Resume();
    void ResumeAtEndOfFrame() { Resume(AtEndOfFrame); }

    // Queues a function that the main thread calls before it next resumes tasks. This is the only member that
    // other threads may call.
    //
    // Other threads can't use Tasks(), so pass them a reference to the loop, and end them before the loop is
    // destroyed. The function must not capture tasks, TaskSources or refs, because these aren't thread-safe.
    // Capture a pointer to the object that owns them instead.
    void PostFromAnyThread(std::function<void()> function);

    // --- for the implementation of tasks
    enum Phase { AfterUpdate, AtEndOfFrame, PhaseCount };
    detail::IntrusiveList<detail::Wait>& Waiting(Phase phase) { return _waiting[phase]; }
    detail::IntrusiveList<detail::Coroutine>& Coroutines(detail::Coroutine::Kind kind) {
        return _coroutines[kind];
    }

private:
    void Resume(Phase phase);
    void RunPosted();

    detail::IntrusiveList<detail::Wait> _waiting[PhaseCount];
    detail::IntrusiveList<detail::Coroutine> _coroutines[2];  // by Coroutine::Kind

    std::mutex _postedGuard;
    std::vector<std::function<void()>> _posted;
};

TaskLoop& Tasks();

}  // namespace Orvanta
