#include "tasks/Waits.h"

#include <cstdio>
#include <string>

#include "core/Clock.h"
#include "tasks/TaskLoop.h"

namespace Orvanta {

namespace {

Task<> StartWait(detail::Wait* wait, TaskLoop::Phase phase, const CancelToken& cancel) {
    const Task<> task(wait);
    wait->StartFrame = Time().FrameCount();
    Tasks().Waiting(phase).Add(*wait);
    detail::TaskState::CancelWith(cancel, *wait);
    return task;
}

std::string SecondsText(double seconds) {
    char text[32];
    std::snprintf(text, sizeof text, "%g seconds", seconds);
    return text;
}

// A tolerance in seconds. Because of rounding errors, the sum of the frame times can be slightly less than a
// whole second. Without the tolerance, a wait would then end one frame late.
constexpr double RoundingTolerance = 1e-4;

// Returns the time at which a wait of `seconds` ends if it begins at `now`. Throws if `seconds` is negative
// or NaN, since that comes from wrong data.
double EndOf(double seconds, double now) {
    if (!(seconds >= 0)) throw std::invalid_argument("can't wait for " + SecondsText(seconds));
    return now + seconds - RoundingTolerance;
}

}  // namespace

Task<> NextFrame(const CancelToken& cancel) {
    return StartWait(new detail::Wait, TaskLoop::AfterUpdate, cancel);
}
Task<> EndOfFrame(const CancelToken& cancel) {
    return StartWait(new detail::Wait, TaskLoop::AtEndOfFrame, cancel);
}

Task<> Delay(double seconds, const CancelToken& cancel) {
    const Clock& clock = Time();
    return Until([&clock, end = EndOf(seconds, clock.Now())] { return clock.Now() >= end; }, cancel);
}

Task<> UnscaledDelay(double seconds, const CancelToken& cancel) {
    const Clock& clock = Time();
    return Until(
        [&clock, end = EndOf(seconds, clock.UnscaledNow())] { return clock.UnscaledNow() >= end; }, cancel);
}

TimedOut::TimedOut(double seconds) : std::runtime_error("took longer than " + SecondsText(seconds)) {}

namespace detail {

Task<> StartWaitAfterUpdate(Wait* wait, const CancelToken& cancel) {
    return StartWait(wait, TaskLoop::AfterUpdate, cancel);
}

void TaskGroup::Begin(size_t neededCount) {
    _remainingCount = neededCount;
    if (neededCount == 0) return Finish(Self());
    for (Member& member : _members) {
        if (Done()) return;  // the previous members were enough, or one of them has failed
        const bool isEmptyTask = !member.Awaited;  // a default-constructed task, which counts as done
        if (isEmptyTask || member.Awaited->Done())
            OnEnded(member);
        else
            member.Awaited->Then(member);  // when the task is done, `member` calls OnEnded
    }
}

void TaskGroup::OnEnded(const Member& member) {
    if (Done()) return;
    if (member.Awaited && member.Awaited->Failed()) return Finish(Self(), member.Awaited->TakeError());
    Value = member.Index;
    --_remainingCount;
    if (_remainingCount == 0) Finish(Self());
}

}  // namespace detail
}  // namespace Orvanta
