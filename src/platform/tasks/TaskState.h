#pragma once

#include <coroutine>
#include <optional>
#include <source_location>

#include "core/GameInstance.h"
#include "core/Ref.h"
#include "tasks/Cancel.h"

// The implementation of tasks. Task.h explains how to write a task.

namespace Orvanta::detail {

class Coroutine;
class TaskGroup;

// A callback that runs when the TaskState to which it was added is done.
class Continuation : public ListNode<Continuation> {
public:
    virtual void Run() = 0;

protected:
    ~Continuation() = default;
};

// The state that a task shares with the coroutines that await it: whether it is done, and its result or
// error. A task is done when its coroutine has ended, its wait is over or its TaskSource was set.
class TaskState : public ListNode<TaskState> {
public:
    uint32_t RefCount = 0;
    Coroutine* Producer = nullptr;  // the coroutine whose result this is, null once it has ended
    std::source_location Where;     // of the coroutine or TaskSource, for the log

    TaskState() = default;
    virtual ~TaskState();

    bool Done() const { return _done; }
    bool Failed() const { return bool(_error); }

    // Marks the state as done, and runs all continuations before it returns. Does nothing if the state is
    // done already.
    static void Finish(IntrusivePtr<TaskState> state, std::exception_ptr error = nullptr);
    static void Cancel(IntrusivePtr<TaskState> state);
    // Cancels the state as soon as the token is cancelled.
    static void CancelWith(const CancelToken& cancel, TaskState& state);
    void Then(Continuation& continuation) { _continuations.Add(continuation); }

    // Throws the task's error, or std::logic_error if the task isn't done.
    static void ThrowUnlessSuccessful(const IntrusivePtr<TaskState>& state);
    // Returns the error and marks it as handled. An unhandled error is logged when the state is destroyed.
    std::exception_ptr TakeError();

private:
    bool _done = false;
    bool _isErrorHandled = false;
    std::exception_ptr _error;
    IntrusiveList<Continuation> _continuations;
};

template <class T>
class TaskStateOf : public TaskState {
public:
    std::optional<T> Value;
};
template <>
class TaskStateOf<void> : public TaskState {};

template <class T>
std::add_lvalue_reference_t<T> ResultOf(const IntrusivePtr<TaskState>& state) {
    if constexpr (std::is_void_v<T>) {
        if (state) TaskState::ThrowUnlessSuccessful(state);
    } else {
        TaskState::ThrowUnlessSuccessful(state);
        return *static_cast<TaskStateOf<T>&>(*state).Value;
    }
}

// The base class of the promises of all coroutines. A promise is part of its coroutine's frame and is
// destroyed with it.
class Coroutine : public ListNode<Coroutine> {
public:
    enum Kind { OfTask, OfRoutine };

    // Ends the coroutine when its code has run. First destroys the frame, which contains the local variables,
    // the arguments and the pin on the coroutine's object. Then runs the continuations.
    struct FinalAwaiter {
        bool await_ready() noexcept { return false; }
        template <class Promise>
        void await_suspend(std::coroutine_handle<Promise> frame) noexcept {
            frame.promise().End();
        }
        void await_resume() noexcept {}
    };

    std::suspend_never initial_suspend(
        std::source_location where = std::source_location::current()) noexcept {
        _state->Where = where;
        return {};
    }
    FinalAwaiter final_suspend() noexcept { return {}; }
    void unhandled_exception() noexcept { _error = std::current_exception(); }

    const Referable* Object() const { return _object; }
    bool Stopped() const { return _stopped; }
    // Destroys the coroutine's frame at its current wait, or at its next one if it is running. Nothing is
    // thrown in the coroutine itself, but Cancelled is thrown in the coroutines that await it.
    void Stop();
    // Destroys the coroutine's frame without running the continuations.
    void Discard() { _frame.destroy(); }

    // Makes the suspended coroutine wait until `state` is done. The state then runs the continuation, which
    // must call this coroutine's Resume().
    void WaitFor(TaskState& state, Continuation& continuation);
    void Resume();

protected:
    Coroutine(Kind kind, std::coroutine_handle<> frame, TaskState* state, Referable* object);
    ~Coroutine();

    IntrusivePtr<TaskState> _state;

private:
    void End() noexcept;

    GameInstance& _instance;  // the current instance whenever the coroutine runs
    std::coroutine_handle<> _frame;
    Referable* _object;  // pinned for the lifetime of the frame
    std::exception_ptr _error;
    bool _waiting = false;
    bool _stopped = false;
};

template <class T>
class CoroutineOf : public Coroutine {
public:
    void return_value(T value) { static_cast<TaskStateOf<T>&>(*_state).Value.emplace(std::move(value)); }

protected:
    using Coroutine::Coroutine;
};
template <>
class CoroutineOf<void> : public Coroutine {
public:
    void return_void() {}

protected:
    using Coroutine::Coroutine;
};

// A lambda without captures is empty. One with captures can't be assigned, unlike most other classes.
template <class T>
concept HasCaptures = !std::is_empty_v<T> && !std::is_copy_assignable_v<T>;

// True if a coroutine is a lambda with captures. They dangle when the lambda is destroyed while the coroutine
// still waits. `Handle` is the type that the coroutine returns, such as Task<int>.
//
// g++ makes `First` a reference type only if the coroutine is a lambda or a member function. `First` then
// refers to the lambda itself, or to `*this`. It is the lambda if calling it with the other arguments returns
// a `Handle`.
template <class First, class Handle, class... Rest>
concept HasDanglingCaptures = std::is_reference_v<First> && requires(First lambda, Rest&... arguments) {
    { lambda(arguments...) } -> std::same_as<Handle>;
} && HasCaptures<std::remove_cvref_t<First>>;

template <class Handle, class T, Coroutine::Kind Kind>
class Promise final : public CoroutineOf<T> {
public:
    Promise() : CoroutineOf<T>(Kind, Frame(), new TaskStateOf<T>, nullptr) {}
    // The compiler passes the arguments of the coroutine to this constructor. If the coroutine is a member
    // function, `*this` comes first.
    template <class First, class... Rest>
    explicit Promise(First& first, Rest&...)
        : CoroutineOf<T>(Kind, Frame(), new TaskStateOf<T>, ObjectOf(first)) {
        static_assert(!HasDanglingCaptures<First, Handle, Rest...>,
            "the captures of a lambda that awaits are gone after its first wait: pass arguments instead");
    }

    Handle get_return_object() { return Handle(&*this->_state); }

private:
    std::coroutine_handle<> Frame() { return std::coroutine_handle<Promise>::from_promise(*this); }

    template <class First>
    static Referable* ObjectOf(First& first) {
        if constexpr (std::is_convertible_v<First*, const Referable*>)
            return const_cast<Referable*>(static_cast<const Referable*>(&first));
        else
            return nullptr;
    }
};

// The awaiter of a task: resumes the awaiting coroutine when the task is done.
template <class T>
class Await : public Continuation {
public:
    explicit Await(IntrusivePtr<TaskState> state) : _state(std::move(state)) {}

    bool await_ready() const { return !_state || _state->Done(); }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> frame) {
        _awaiting = &frame.promise();
        _awaiting->WaitFor(*_state, *this);
    }
    T await_resume() {
        if constexpr (std::is_void_v<T>) {
            ResultOf<T>(_state);
        } else {
            T& result = ResultOf<T>(_state);
            if constexpr (std::is_copy_constructible_v<T>)
                if (_state->RefCount > 1) return result;  // a copy, since other coroutines may still read it
            return std::move(result);
        }
    }

    void Run() final { _awaiting->Resume(); }

private:
    IntrusivePtr<TaskState> _state;
    Coroutine* _awaiting = nullptr;
};

}  // namespace Orvanta::detail
