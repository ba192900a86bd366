#pragma once

#include <deque>
#include <stdexcept>
#include <vector>

#include "tasks/Task.h"

// What a task or routine can wait for. A wait is over for good when nobody holds it any more, so what its
// predicate refers to need only live as long as the body that awaits it.
//
// With a token, cancelling ends the wait and with it the body.

namespace Orvanta {

[[nodiscard]] Task<> NextFrame(const CancelToken& cancel = {});
// After everybody's late update.
[[nodiscard]] Task<> EndOfFrame(const CancelToken& cancel = {});

// In game time, which slow motion stretches, or in real time. Counted in whole frames: 0 is the next one.
[[nodiscard]] Task<> Delay(double seconds, const CancelToken& cancel = {});
[[nodiscard]] Task<> UnscaledDelay(double seconds, const CancelToken& cancel = {});

// First asked on the next frame, then once per frame.
template <class Predicate>
[[nodiscard]] Task<> Until(Predicate&& predicate, const CancelToken& cancel = {});

// Takes tasks and lists of them, and a token. Ends early with the first error; the others run on.
template <class... Members>
[[nodiscard]] Task<> All(const Members&... members);
// The number of the task that ends first, from 0, or its error. The others run on.
template <class... Members>
[[nodiscard]] Task<size_t> FirstOf(const Members&... members);

struct TimedOut final : std::runtime_error {
    explicit TimedOut(double seconds);
};
// The task's result, or TimedOut after so many seconds of real time. The task itself runs on: cancel or stop
// what shall not.
template <class T>
[[nodiscard]] Task<T> Within(double seconds, Task<T> task, CancelToken cancel = {});

// ---------------------------------------------------------------------------------------------------

namespace detail {

// A job that the loop asks at its place in the frame whether it is over.
class Wait : public Job, public Place<Wait> {
public:
    int64_t Since = 0;  // the frame in which it began

    virtual bool Over() { return true; }
};

Task<> StartInFrame(Wait* wait, const CancelToken& cancel);

template <class Predicate>
class WaitUntil final : public Wait {
public:
    explicit WaitUntil(Predicate predicate) : _predicate(std::move(predicate)) {}
    bool Over() override { return bool(_predicate()); }

private:
    Predicate _predicate;
};

// Done when as many of its members are as it needs, or one failed.
class Group final : public JobOf<size_t> {
public:
    void Join(const AnyTask& task) { _members.emplace_back(*this, _members.size(), task._job); }
    void Join(const CancelToken& cancel) { CancelWith(cancel, *this); }
    template <class T>
    void Join(const std::vector<Task<T>>& tasks) {
        for (const Task<T>& task : tasks) Join(task);
    }
    void Begin(size_t needed);
    size_t Size() const { return _members.size(); }

private:
    struct Member final : Sequel {
        Member(Group& group, size_t number, Held<Job> job)
            : InGroup(group),
              Number(number),
              Awaited(std::move(job)) {}
        void Run() override { InGroup.Ended(*this); }
        Group& InGroup;
        size_t Number;
        Held<Job> Awaited;
    };
    void Ended(const Member& member);

    std::deque<Member> _members;
    size_t _missing = 0;
};

}  // namespace detail

template <class Predicate>
Task<> Until(Predicate&& predicate, const CancelToken& cancel) {
    using Kept = std::remove_cvref_t<Predicate>;
    static_assert(std::is_lvalue_reference_v<Predicate> || std::is_trivially_destructible_v<Kept>,
        "g++ 12 would destroy these captures twice: name the lambda on the line above and pass that");
    return detail::StartInFrame(new detail::WaitUntil<Kept>(std::forward<Predicate>(predicate)), cancel);
}

template <class... Members>
Task<> All(const Members&... members) {
    detail::Group* group = new detail::Group;
    const Task<> all(group);
    (group->Join(members), ...);
    group->Begin(group->Size());
    return all;
}

template <class... Members>
Task<size_t> FirstOf(const Members&... members) {
    detail::Group* group = new detail::Group;
    const Task<size_t> first(group);
    (group->Join(members), ...);
    group->Begin(1);
    return first;
}

template <class T>
Task<T> Within(double seconds, Task<T> task, CancelToken cancel) {
    const Task<> limit = UnscaledDelay(seconds);
    if (co_await FirstOf(task, limit, cancel) == 1) throw TimedOut(seconds);
    co_return co_await std::move(task);
}

}  // namespace Orvanta
