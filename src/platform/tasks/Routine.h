#pragma once

#include "tasks/Task.h"

namespace Orvanta {

// A task that ends with the component whose member function it is, with the task or routine that awaits it,
// or when it is told to. It ends where it waits: locals are destroyed, nothing is thrown in it. A task that
// waits for it otherwise, say with Within, gets Cancelled.
//
//     Routine RankStar::Blink() {
//         for (;;) {
//             _star.Toggle();
//             co_await Delay(_blinkPeriod);
//         }
//     }
class Routine : public Task<> {
public:
    using promise_type = detail::Promise<Routine, void, detail::Body::OfRoutine>;

    Routine() = default;
    explicit Routine(detail::Job* job) : Task(job) {}

    void Stop();  // harmless when it has ended

    class Await;
    Await operator co_await() const;
};

// Ends all routines of a component.
void StopRoutines(const Referable& component);

class Routine::Await final : public detail::Await<void> {
public:
    explicit Await(const Routine& nested) : detail::Await<void>(nested._job), _nested(nested) {}
    ~Await() {
        detail::Ring<Sequel>::Remove(*this);
        _nested.Stop();
    }

private:
    Routine _nested;
};

inline Routine::Await Routine::operator co_await() const {
    return Await(*this);
}

}  // namespace Orvanta
