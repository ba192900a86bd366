#pragma once

#include <deque>
#include <stdexcept>
#include <vector>

#include "tasks/Task.h"

// Functions that return something to wait for, to be used with co_await in a task or routine.
//
// If the coroutine ends early, its wait is removed. So the predicate of Until may refer to the coroutine's
// local variables.
//
// Cancelling the token ends the wait at once: co_await throws Cancelled, which also ends the coroutine unless
// it catches the exception.

namespace Orvanta {

[[nodiscard]] Task<> NextFrame(const CancelToken& cancel = {});
// Waits until OnLateUpdate was called for all components.
[[nodiscard]] Task<> EndOfFrame(const CancelToken& cancel = {});

// Delay counts game time, which slow motion stretches and a pause stops. UnscaledDelay counts real time. Both
// are checked once per frame, so a delay of 0 seconds ends in the next frame.
[[nodiscard]] Task<> Delay(double seconds, const CancelToken& cancel = {});
[[nodiscard]] Task<> UnscaledDelay(double seconds, const CancelToken& cancel = {});

// Waits until the predicate returns true. It is called once per frame, from the next frame on.
template <class Predicate>
[[nodiscard]] Task<> Until(Predicate&& predicate, const CancelToken& cancel = {});

// Waits for all of the given tasks, which can be passed one by one or in vectors. Fails as soon as one task
// fails, while the other tasks keep running. If a CancelToken is passed as well, cancelling it ends the wait.
template <class... Members>
[[nodiscard]] Task<> All(const Members&... members);
// Waits for one task. Cancelling the token ends the wait, but not the task.
[[nodiscard]] Task<> Cancellable(const AnyTask& task, const CancelToken& cancel);
// Returns a task that ends like the given one, but has no result.
[[nodiscard]] Task<> WithoutResult(const AnyTask& task);
// Returns the index of the task that is done first, or throws that task's error. The other tasks keep
// running.
template <class... Members>
[[nodiscard]] Task<size_t> FirstOf(const Members&... members);

struct TimedOut final : std::runtime_error {
    explicit TimedOut(double seconds);
};
// Returns the task's result, or throws TimedOut if the task takes longer than `seconds` of real time. The
// task keeps running after a timeout. To end it, cancel its token or, if it is a Routine, stop it.
template <class T>
[[nodiscard]] Task<T> Within(double seconds, Task<T> task, CancelToken cancel = {});

// ---------------------------------------------------------------------------------------------------

namespace detail {

// A wait that the TaskLoop checks once per frame.
class Wait : public TaskState, public ListNode<Wait> {
public:
    int64_t StartFrame = 0;  // the number of the frame in which the wait began

    virtual bool IsConditionMet() { return true; }
};

Task<> StartWaitAfterUpdate(Wait* wait, const CancelToken& cancel);

template <class Predicate>
class WaitUntil final : public Wait {
public:
    explicit WaitUntil(Predicate predicate) : _predicate(std::move(predicate)) {}
    bool IsConditionMet() override { return bool(_predicate()); }

private:
    Predicate _predicate;
};

// A wait for several tasks. It is done when `neededCount` of them are done, or when one has failed. Its value
// is the index of the task that was done last.
class TaskGroup final : public TaskStateOf<size_t> {
public:
    void Join(const AnyTask& task) { _members.emplace_back(*this, _members.size(), task._state); }
    void Join(const CancelToken& cancel) { CancelWith(cancel, *this); }
    template <class T>
    void Join(const std::vector<Task<T>>& tasks) {
        for (const Task<T>& task : tasks) Join(task);
    }
    void Begin(size_t neededCount);
    size_t Size() const { return _members.size(); }

private:
    struct Member final : Continuation {
        Member(TaskGroup& group, size_t index, IntrusivePtr<TaskState> awaited)
            : InGroup(group),
              Index(index),
              Awaited(std::move(awaited)) {}
        void Run() override { InGroup.OnEnded(*this); }
        TaskGroup& InGroup;
        size_t Index;
        IntrusivePtr<TaskState> Awaited;  // null for a default-constructed task, which counts as done
    };
    void OnEnded(const Member& member);
    // Returns a reference for Finish, so that this group isn't deleted before its continuations have run.
    IntrusivePtr<TaskState> Self() { return IntrusivePtr<TaskState>(this); }

    std::deque<Member> _members;
    size_t _remainingCount = 0;  // how many more tasks must be done
};

}  // namespace detail

template <class Predicate>
Task<> Until(Predicate&& predicate, const CancelToken& cancel) {
    using StoredPredicate = std::remove_cvref_t<Predicate>;
    static_assert(std::is_lvalue_reference_v<Predicate> || std::is_trivially_destructible_v<StoredPredicate>,
        "g++ 12 would destroy these captures twice: name the lambda on the line above and pass that");
    return detail::StartWaitAfterUpdate(
        new detail::WaitUntil<StoredPredicate>(std::forward<Predicate>(predicate)), cancel);
}

template <class... Members>
Task<> All(const Members&... members) {
    detail::TaskGroup* group = new detail::TaskGroup;
    const Task<> all(group);
    (group->Join(members), ...);
    group->Begin(group->Size());
    return all;
}

inline Task<> Cancellable(const AnyTask& task, const CancelToken& cancel) {
    return All(task, cancel);
}

inline Task<> WithoutResult(const AnyTask& task) {
    return All(task);
}

template <class... Members>
Task<size_t> FirstOf(const Members&... members) {
    detail::TaskGroup* group = new detail::TaskGroup;
    const Task<size_t> first(group);
    (group->Join(members), ...);
    constexpr size_t neededCount = 1;
    group->Begin(neededCount);
    return first;
}

template <class T>
Task<T> Within(double seconds, Task<T> task, CancelToken cancel) {
    const Task<> limit = UnscaledDelay(seconds);
    const size_t firstDone = co_await FirstOf(task, limit, cancel);
    constexpr size_t limitIndex = 1;
    if (firstDone == limitIndex) throw TimedOut(seconds);
    co_return co_await std::move(task);
}

}  // namespace Orvanta
