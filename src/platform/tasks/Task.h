#pragma once

#include "tasks/TaskState.h"

// Tasks are coroutines for work that spans several frames. Game state may have changed after each co_await,
// so check it again:
//
//     Task<> Countdown::Run(CancelToken cancel) {
//         co_await Until([this] { return Everyone().Ready(); }, cancel);
//         ShowNumbers();
//         co_await Delay(3, cancel);
//         Start();
//     }
//
// Waits.h lists what can be awaited, a TaskSource is completed by a callback, and a Routine is a task that
// ends with its component.
//
// Traps:
//   - A lambda that is a coroutine must capture nothing: its captures are destroyed at its first wait. Pass
//     arguments instead. (Predicates may capture: `Until([this] {...})` is fine.)
//   - What is passed by reference must outlive the task. Take arguments by value unless every caller awaits
//     the task immediately.
//   - g++ 12 destroys some temporaries twice when they stand in the same expression as a co_await: a lambda
//     whose captures have destructors, a brace-initialised struct, the result of `a ? b : c`. Make them named
//     variables on the line above. What the compiler doesn't reject, `./check --sanitize` finds.

namespace Orvanta {

// The base of all tasks, whatever their result type.
class AnyTask {
public:
    bool Done() const { return !_state || _state->Done(); }
    bool Failed() const { return _state && _state->Failed(); }  // with an error, or cancelled

protected:
    AnyTask() = default;
    explicit AnyTask(detail::TaskState* state) : _state(state) {}

    friend class detail::TaskGroup;
    detail::IntrusivePtr<detail::TaskState> _state;
};

// The result that a coroutine or a wait will have. Calling a coroutine runs it at once, up to its first wait
// that isn't over yet. From then on it doesn't depend on its object, scene or session: if the object is
// destroyed, its memory is kept until the task ends, while refs to the object read as null.
//
// Any number of coroutines can await a task; each gets its result or its error. A task needn't be awaited or
// kept; an error that nobody handled is logged. A default-constructed task counts as done.
template <class T = void>
class Task : public AnyTask {
public:
    using promise_type = detail::Promise<Task, T, detail::Coroutine::OfTask>;

    Task() = default;
    explicit Task(detail::TaskState* state) : AnyTask(state) {}

    detail::Await<T> operator co_await() const& { return detail::Await<T>(_state); }
    detail::Await<T> operator co_await() && { return detail::Await<T>(std::move(_state)); }

    // Returns the result without waiting. Throws the task's error, or std::logic_error if the task isn't
    // done.
    std::add_lvalue_reference_t<const T> Result() const { return detail::ResultOf<T>(_state); }
    // Throws the task's error if it has failed already. Does nothing if the task isn't done.
    void ThrowIfFailed() const {
        if (Failed()) Result();
    }
};

}  // namespace Orvanta
