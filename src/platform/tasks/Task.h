#pragma once

#include "tasks/Job.h"

// Work that takes longer than a frame, written as a story. Every wait is a place where the world may have
// changed, so ask again after it:
//
//     Task<> Countdown::Run(CancelToken cancel) {
//         co_await Until([this] { return Everyone().Ready(); }, cancel);
//         ShowNumbers();
//         co_await Delay(3, cancel);
//         Start();
//     }
//
// Waits.h lists what can be awaited, TaskSource.h is for answers that come from elsewhere, and a Routine is a
// task that ends with its component.
//
// Traps:
//   - A lambda that awaits must capture nothing: its captures are gone after its first wait. Hand it arguments
//     instead. (What it awaits may capture: `Until([this] {...})` is fine.)
//   - What is passed by reference must live as long as the task. Take arguments by value unless every caller
//     awaits the task on the spot.
//   - g++ 12 destroys some temporaries twice when they stand in the same expression as a co_await: a lambda
//     whose captures have destructors, a struct written in braces, the result of `a ? b : c`. Give them a name
//     on the line above. Where the build can't refuse it, `./check --sanitize` finds it.

namespace Orvanta {

// A task of any type can be asked how far it is.
class AnyTask {
public:
    bool Done() const { return !_job || _job->Done(); }
    bool Failed() const { return _job && _job->Failed(); }  // it ended with an error, or cancelled

protected:
    AnyTask() = default;
    explicit AnyTask(detail::Job* job) : _job(job) {}

    friend class detail::Group;
    detail::Held<detail::Job> _job;
};

// Starts on its caller's stack and runs to its first wait that isn't over yet. From there it lives on its own
// until it ends, whatever becomes of its object, scene or session: the object's memory stays that long, while
// refs to it read as none.
//
// Whoever awaits it gets the result or the error; many may. Whoever doesn't can drop it, and an error that
// nobody got is logged. An empty task counts as done.
template <class T = void>
class Task : public AnyTask {
public:
    using promise_type = detail::Promise<Task, T, detail::Body::OfTask>;

    Task() = default;
    explicit Task(detail::Job* job) : AnyTask(job) {}

    detail::Await<T> operator co_await() const& { return detail::Await<T>(_job); }
    detail::Await<T> operator co_await() && { return detail::Await<T>(std::move(_job)); }

    // For those who look instead of waiting: the result of a task that is done, or its error thrown.
    std::add_lvalue_reference_t<const T> Result() const { return detail::ResultOf<T>(_job); }
};

}  // namespace Orvanta
