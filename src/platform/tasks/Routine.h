#pragma once

#include "tasks/Task.h"

namespace Orvanta {

// A task that belongs to a component, as one of its member functions. It stops automatically when the
// component is destroyed, or when the task or routine that awaits it ends. Stop() stops it at any time. A
// routine stops at its current wait: its local variables are destroyed, but nothing is thrown in it. If
// another coroutine still awaits the routine, Cancelled is thrown there.
//
//     Routine RankStar::Blink() {
//         for (;;) {
//             _star.Toggle();
//             co_await Delay(_blinkPeriod);
//         }
//     }
class Routine : public Task<> {
public:
    using promise_type = detail::Promise<Routine, void, detail::Coroutine::OfRoutine>;

    Routine() = default;
    explicit Routine(detail::TaskState* state) : Task(state) {}

    void Stop();  // does nothing if it has ended

    class Await;
    Await operator co_await() const;
};

// Stops all routines of a component.
void StopRoutines(const Referable& component);

class Routine::Await final : public detail::Await<void> {
public:
    explicit Await(const Routine& nested) : detail::Await<void>(nested._state), _nested(nested) {}
    ~Await() {
        detail::IntrusiveList<Continuation>::Remove(*this);
        _nested.Stop();
    }

private:
    Routine _nested;
};

inline Routine::Await Routine::operator co_await() const {
    return Await(*this);
}

}  // namespace Orvanta
