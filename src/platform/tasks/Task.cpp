/*
 * Runs coroutines and hands on their results. A Coroutine registers with Tasks() and lives in its
 * frame; its TaskState is counted separately and can outlive it. WaitFor queues a continuation at
 * the awaited state, and Finish runs that queue once. Stop leads to End, which destroys the frame
 * and then finishes the state. A cancelled token instead finishes the waits in its list, with one
 * shared exception.
 */
#include "tasks/Task.h"

#include <stdexcept>
#include <string>

#include "events/UncaughtError.h"
#include "tasks/TaskLoop.h"

namespace Orvanta {

void CancelSource::Cancel() {
    const detail::IntrusivePtr<detail::CancelState> state = _state;  // a continuation may replace this source
    if (IsCancelled()) return;
    // Set before the loop, so that a wait which a continuation starts with this token is cancelled
    // at once by CancelWith instead of joining the list.
    state->Cancelled = true;
    while (detail::TaskState* wait = state->Waiting.First())
        detail::TaskState::Cancel(detail::IntrusivePtr(wait));
}

namespace detail {

namespace {

// All cancellations use the same exception object, so that it can be recognised without rethrowing it.
const std::exception_ptr& Cancellation() {
    static const std::exception_ptr cancellation = std::make_exception_ptr(Cancelled());
    return cancellation;
}

void LogUnhandled(const std::exception_ptr& error, const std::source_location& where) {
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

TaskState::~TaskState() {
    if (_error && !_isErrorHandled && _error != Cancellation()) LogUnhandled(_error, Where);
}

void TaskState::Finish(IntrusivePtr<TaskState> state, std::exception_ptr error) {
    if (state->_done) return;
    state->_done = true;
    state->_error = std::move(error);
    // Takes the state out of its token's list; the loop in CancelSource::Cancel relies on this to
    // reach the next wait.
    IntrusiveList<TaskState>::Remove(*state);
    IntrusiveList<Continuation> continuations;
    continuations.TakeAllFrom(state->_continuations);
    state = {};  // so that the last awaiting coroutine has the only reference, and can move the result
    while (Continuation* next = continuations.PopFirst()) next->Run();
}

void TaskState::Cancel(IntrusivePtr<TaskState> state) {
    Finish(std::move(state), Cancellation());
}

void TaskState::CancelWith(const CancelToken& cancel, TaskState& state) {
    if (cancel.IsCancelled())
        Cancel(IntrusivePtr(&state));
    else if (cancel._state)
        cancel._state->Waiting.Add(state);
}

std::exception_ptr TaskState::TakeError() {
    _isErrorHandled = true;
    return _error;
}

void TaskState::ThrowUnlessSuccessful(const IntrusivePtr<TaskState>& state) {
    if (!state || !state->_done) throw std::logic_error("a task was asked for its result before it was done");
    if (state->_error) std::rethrow_exception(state->TakeError());
}

Coroutine::Coroutine(Kind kind, std::coroutine_handle<> frame, TaskState* state, Referable* object)
    : _state(state),
      _instance(GameInstance::Current()),
      _frame(frame),
      _object(object) {
    state->Producer = this;
    if (object) object->Pin();
    Tasks().Coroutines(kind).Add(*this);
}

Coroutine::~Coroutine() {
    if (_state) _state->Producer = nullptr;
    if (_object) _object->Unpin();
}

void Coroutine::WaitFor(TaskState& state, Continuation& continuation) {
    // Set before the check, because Stop ends only a waiting coroutine. Once Stop returns here,
    // the frame and this object are gone.
    _waiting = true;
    if (_stopped)
        Stop();
    else
        state.Then(continuation);
}

void Coroutine::Resume() {
    const GameInstance::Scope scope(_instance);
    _waiting = false;
    _frame.resume();
}

void Coroutine::Stop() {
    _stopped = true;
    if (!_waiting) return;  // WaitFor stops the coroutine at its next wait
    _error = Cancellation();
    End();
}

void Coroutine::End() noexcept {
    // Moved to local variables, because destroying the frame also destroys this object.
    IntrusivePtr<TaskState> state = std::move(_state);
    std::exception_ptr error = std::move(_error);
    // Cleared before the frame goes, so that a local variable whose destructor calls Routine::Stop
    // can't end this coroutine a second time.
    state->Producer = nullptr;
    _frame.destroy();
    TaskState::Finish(std::move(state), std::move(error));
}

}  // namespace detail
}  // namespace Orvanta
