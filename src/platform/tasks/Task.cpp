#include "tasks/Task.h"

#include <stdexcept>
#include <string>

#include "events/UncaughtError.h"
#include "tasks/TaskLoop.h"

namespace Orvanta {

void CancelSource::Cancel() {
    const detail::Held<detail::CancelState> state = _state;  // who is cancelled may replace this source
    if (IsCancelled()) return;
    state->Cancelled = true;
    while (detail::Job* job = state->Jobs.First()) detail::Job::Cancel(detail::Held(job));
}

namespace detail {

namespace {

// The same for all, so that it is known without being thrown.
const std::exception_ptr& Cancellation() {
    static const std::exception_ptr one = std::make_exception_ptr(Cancelled());
    return one;
}

void LogUntaken(const std::exception_ptr& error, const std::source_location& where) {
    const std::string_view path = where.file_name();
    const std::string place(path.substr(path.rfind('/') + 1));
    try {
        std::rethrow_exception(error);
    } catch (const Cancelled&) {
    } catch (...) {
        LogUncaught("the task at " + place + ":" + std::to_string(where.line()));
    }
}

}  // namespace

Job::~Job() {
    if (_error && !_errorTaken && _error != Cancellation()) LogUntaken(_error, Where);
}

void Job::Finish(Held<Job> job, std::exception_ptr error) {
    if (job->_done) return;
    job->_done = true;
    job->_error = std::move(error);
    Ring<Job>::Remove(*job);
    Ring<Sequel> sequels;
    sequels.TakeAll(job->_sequels);
    job = {};  // so that the last one who waits may have the result to itself
    while (Sequel* next = sequels.TakeFirst()) next->Run();
}

void Job::Cancel(Held<Job> job) {
    Finish(std::move(job), Cancellation());
}

void Job::CancelWith(const CancelToken& cancel, Job& job) {
    if (cancel.IsCancelled())
        Cancel(Held(&job));
    else if (cancel._state)
        cancel._state->Jobs.Add(job);
}

std::exception_ptr Job::TakeError() {
    _errorTaken = true;
    return _error;
}

void Job::Check(const Held<Job>& job) {
    if (!job || !job->_done) throw std::logic_error("a task was asked for its result before it was done");
    if (job->_error) std::rethrow_exception(job->TakeError());
}

Body::Body(Kind kind, std::coroutine_handle<> frame, Job* job, Referable* object)
    : _job(job),
      _peer(Peer::Current()),
      _frame(frame),
      _object(object) {
    job->DoneBy = this;
    if (object) object->Pin();
    Tasks().Bodies(kind).Add(*this);
}

Body::~Body() {
    if (_job) _job->DoneBy = nullptr;
    if (_object) _object->Unpin();
}

void Body::WaitFor(Job& job, Sequel& then) {
    _waiting = true;
    if (_stopped)
        Stop();
    else
        job.Then(then);
}

void Body::GoOn() {
    const Peer::Scope scope(_peer);
    _waiting = false;
    _frame.resume();
}

void Body::Stop() {
    _stopped = true;
    if (!_waiting) return;
    _error = Cancellation();
    End();
}

void Body::End() noexcept {
    Held<Job> job = std::move(_job);
    std::exception_ptr error = std::move(_error);
    job->DoneBy = nullptr;
    _frame.destroy();
    Job::Finish(std::move(job), std::move(error));
}

}  // namespace detail
}  // namespace Orvanta
