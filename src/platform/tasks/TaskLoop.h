#pragma once

#include <functional>
#include <limits>
#include <mutex>
#include <vector>

#include "tasks/Job.h"

namespace Orvanta {

namespace detail {
class Wait;
}

// Resumes the tasks and routines of a peer at their places in the frame, in the order in which they began to
// wait. Who begins to wait while others are resumed has its turn in the next frame.
class TaskLoop {
public:
    ~TaskLoop();  // what is unfinished ends where it waits

    void Resume();
    void ResumeAtEndOfFrame() { Resume(AtEndOfFrame); }

    // The one door for other threads: the main loop calls the function before it resumes the next frame's
    // tasks. A thread is given the loop by reference and must end before the peer does. Tasks, their sources
    // and refs are for the main thread only, so post a function that finds them through their owner.
    void PostFromAnyThread(std::function<void()> function);

    // --- for tasks themselves
    enum Moment { AmongTasks, AtEndOfFrame, Moments };
    detail::Ring<detail::Wait>& Waiting(Moment moment) { return _waiting[moment]; }
    detail::Ring<detail::Body>& Bodies(detail::Body::Kind kind) { return _bodies[kind]; }

private:
    void Resume(Moment moment);
    void RunPosted();

    detail::Ring<detail::Wait> _waiting[Moments];
    detail::Ring<detail::Body> _bodies[2];  // of tasks, of routines

    std::mutex _postedGuard;
    std::vector<std::function<void()>> _posted;
};

TaskLoop& Tasks();

}  // namespace Orvanta
