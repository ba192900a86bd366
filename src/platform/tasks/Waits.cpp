#include "tasks/Waits.h"

#include <cstdio>
#include <string>

#include "core/Clock.h"
#include "tasks/TaskLoop.h"

namespace Orvanta {

namespace {

Task<> Begin(detail::Wait* wait, TaskLoop::Moment moment, const CancelToken& cancel) {
    const Task<> begun(wait);
    wait->Since = Time().FrameCount();
    Tasks().Waiting(moment).Add(*wait);
    detail::Job::CancelWith(cancel, *wait);
    return begun;
}

std::string Text(double seconds) {
    char text[32];
    std::snprintf(text, sizeof text, "%g seconds", seconds);
    return text;
}

// Sums of frames miss the round second by a hair, and a frame more would be too late.
constexpr double Hair = 1e-4;

// Negative waits come from wrong numbers in data; they are refused, not taken for none.
double EndOf(double seconds, double now) {
    if (!(seconds >= 0)) throw std::invalid_argument("can't wait for " + Text(seconds));
    return now + seconds - Hair;
}

}  // namespace

Task<> NextFrame(const CancelToken& cancel) {
    return Begin(new detail::Wait, TaskLoop::AmongTasks, cancel);
}
Task<> EndOfFrame(const CancelToken& cancel) {
    return Begin(new detail::Wait, TaskLoop::AtEndOfFrame, cancel);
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

TimedOut::TimedOut(double seconds) : std::runtime_error("took longer than " + Text(seconds)) {}

namespace detail {

Task<> StartInFrame(Wait* wait, const CancelToken& cancel) {
    return Begin(wait, TaskLoop::AmongTasks, cancel);
}

void Group::Begin(size_t needed) {
    _missing = needed;
    if (needed == 0) Finish(Held<Job>(this));
    for (Member& member : _members) {
        if (Done()) return;
        if (!member.Awaited || member.Awaited->Done())
            Ended(member);
        else
            member.Awaited->Then(member);
    }
}

void Group::Ended(const Member& member) {
    if (Done()) return;
    if (member.Awaited && member.Awaited->Failed())
        return Finish(Held<Job>(this), member.Awaited->TakeError());
    Value = member.Number;
    if (--_missing == 0) Finish(Held<Job>(this));
}

}  // namespace detail
}  // namespace Orvanta
