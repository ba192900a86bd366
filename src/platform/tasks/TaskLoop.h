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

// Resumes the tasks and routines of a game instance at two points of each frame, in the order in which they
// began to wait. A wait that begins while others are resumed at the same point is checked from the next frame
// on.
class TaskLoop {
public:
    ~TaskLoop();  // destroys the frames of unfinished coroutines

    void Resume();
    void ResumeAtEndOfFrame() { Resume(AtEndOfFrame); }

    // Queues a function that the main thread calls before it resumes the next frame's tasks. This is the only
    // member that other threads may call; they get the loop by reference and must end before the game
    // instance does. Tasks, TaskSources and refs aren't thread-safe: don't capture them, let the function
    // look them up through their owner.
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
    detail::IntrusiveList<detail::Coroutine> _coroutines[2];  // of tasks, of routines

    std::mutex _postedGuard;
    std::vector<std::function<void()>> _posted;
};

TaskLoop& Tasks();

}  // namespace Orvanta
