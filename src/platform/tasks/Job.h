#pragma once

#include <coroutine>
#include <optional>
#include <source_location>

#include "core/Peer.h"
#include "core/Ref.h"
#include "tasks/Cancel.h"

// What tasks are made of. To write one, read Task.h.

namespace Orvanta::detail {

class Body;
class Group;

// What goes on when a job is done.
class Sequel : public Place<Sequel> {
public:
    virtual void Run() = 0;

protected:
    ~Sequel() = default;
};

// Something that will be done once: the end of a body, a moment, an answer.
class Job : public Place<Job> {
public:
    uint32_t Holders = 0;
    Body* DoneBy = nullptr;      // while that has not ended
    std::source_location Where;  // the body's, to find it by when its error is logged

    Job() = default;
    virtual ~Job();

    bool Done() const { return _done; }
    bool Failed() const { return bool(_error); }

    // Only the first end counts. Those who wait go on before this returns.
    static void Finish(Held<Job> job, std::exception_ptr error = nullptr);
    static void Cancel(Held<Job> job);
    static void CancelWith(const CancelToken& cancel, Job& job);
    void Then(Sequel& sequel) { _sequels.Add(sequel); }

    // Throws the error, and also if it isn't done. An error that nobody got to know is logged in the end.
    static void Check(const Held<Job>& job);
    std::exception_ptr TakeError();

private:
    bool _done = false;
    bool _errorTaken = false;
    std::exception_ptr _error;
    Ring<Sequel> _sequels;
};

template <class T>
class JobOf : public Job {
public:
    std::optional<T> Value;
};
template <>
class JobOf<void> : public Job {};

template <class T>
std::add_lvalue_reference_t<T> ResultOf(const Held<Job>& job) {
    if constexpr (std::is_void_v<T>) {
        if (job) Job::Check(job);
    } else {
        Job::Check(job);
        return *static_cast<JobOf<T>&>(*job).Value;
    }
}

// What every coroutine carries in its frame.
class Body : public Place<Body> {
public:
    enum Kind { OfTask, OfRoutine };

    // The frame goes first, with its locals, its arguments and its hold on the object. Then those who await
    // it go on.
    struct AtEnd {
        bool await_ready() noexcept { return false; }
        template <class Promise>
        void await_suspend(std::coroutine_handle<Promise> frame) noexcept {
            frame.promise().End();
        }
        void await_resume() noexcept {}
    };

    std::suspend_never initial_suspend(
        std::source_location where = std::source_location::current()) noexcept {
        _job->Where = where;
        return {};
    }
    AtEnd final_suspend() noexcept { return {}; }
    void unhandled_exception() noexcept { _error = std::current_exception(); }

    const Referable* Object() const { return _object; }
    bool Stopped() const { return _stopped; }
    // Ends the body where it waits. One that is running right now ends at its next wait.
    void Stop();
    // Frees the frame and tells nobody.
    void Discard() { _frame.destroy(); }

    void WaitFor(Job& job, Sequel& then);
    void GoOn();

protected:
    Body(Kind kind, std::coroutine_handle<> frame, Job* job, Referable* object);
    ~Body();

    Held<Job> _job;

private:
    void End() noexcept;

    Peer& _peer;  // goes on in the one it started in, whoever ends its wait
    std::coroutine_handle<> _frame;
    Referable* _object;  // its memory stays for as long as the frame
    std::exception_ptr _error;
    bool _waiting = false;
    bool _stopped = false;
};

template <class T>
class BodyOf : public Body {
public:
    void return_value(T value) { static_cast<JobOf<T>&>(*_job).Value.emplace(std::move(value)); }

protected:
    using Body::Body;
};
template <>
class BodyOf<void> : public Body {
public:
    void return_void() {}

protected:
    using Body::Body;
};

// Whether a coroutine's first argument is the lambda that it is the body of, and captures something. (g++ hands
// over `*this` by reference.)
template <class First, class Handle, class... Rest>
concept LosesItsCaptures = std::is_reference_v<First> && requires(First lambda, Rest&... arguments) {
    { lambda(arguments...) } -> std::same_as<Handle>;
} && !std::is_empty_v<std::remove_cvref_t<First>> && !std::is_copy_assignable_v<std::remove_cvref_t<First>>;

template <class Handle, class T, Body::Kind Kind>
class Promise final : public BodyOf<T> {
public:
    Promise() : BodyOf<T>(Kind, Frame(), new JobOf<T>, nullptr) {}
    // The compiler hands over `*this` of a member function, then the arguments.
    template <class First, class... Rest>
    explicit Promise(First& first, Rest&...) : BodyOf<T>(Kind, Frame(), new JobOf<T>, ObjectOf(first)) {
        static_assert(!LosesItsCaptures<First, Handle, Rest...>,
            "the captures of a lambda that awaits are gone after its first wait: pass arguments instead");
    }

    Handle get_return_object() { return Handle(&*this->_job); }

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

// A body's place at the job that it waits for.
template <class T>
class Await : public Sequel {
public:
    explicit Await(Held<Job> job) : _job(std::move(job)) {}

    bool await_ready() const { return !_job || _job->Done(); }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> frame) {
        _body = &frame.promise();
        _body->WaitFor(*_job, *this);
    }
    T await_resume() {
        if constexpr (std::is_void_v<T>) {
            ResultOf<T>(_job);
        } else {
            T& result = ResultOf<T>(_job);
            if constexpr (std::is_copy_constructible_v<T>)
                if (_job->Holders > 1) return result;  // others may still ask for it
            return std::move(result);
        }
    }

    void Run() final { _body->GoOn(); }

private:
    Held<Job> _job;
    Body* _body = nullptr;
};

}  // namespace Orvanta::detail
