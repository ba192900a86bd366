#pragma once

#include <exception>

#include "tasks/IntrusiveList.h"
#include "tasks/IntrusivePtr.h"

namespace Orvanta {

// Thrown by a cancelled wait. The exception ends the waiting coroutine, and then the coroutines that await
// this one, unless one of them catches the exception.
struct Cancelled final : std::exception {
    const char* what() const noexcept override { return "cancelled"; }
};

namespace detail {
class TaskState;
struct CancelState {
    uint32_t RefCount = 0;
    bool Cancelled = false;
    IntrusiveList<TaskState> Waiting;  // the waits that Cancel ends
};
}  // namespace detail

// A token that can be passed to any number of waits. When its CancelSource is cancelled, all these waits are
// cancelled. A default-constructed token is never cancelled.
class CancelToken {
public:
    CancelToken() = default;
    bool IsCancelled() const { return _state && _state->Cancelled; }

private:
    friend class CancelSource;
    friend class detail::TaskState;
    explicit CancelToken(detail::IntrusivePtr<detail::CancelState> state) : _state(std::move(state)) {}

    detail::IntrusivePtr<detail::CancelState> _state;
};

// Cancels all waits that have its token. They end before Cancel returns. A coroutine that is running at that
// moment ends at its next wait with the token. Cancelling twice is harmless.
//
// Destroying or replacing a source cancels it too, so `_blink = {}` ends the last run and prepares the next.
// But a component's destructor doesn't run while one of its coroutines is suspended: a component that owns a
// source must cancel it in OnDisabled or OnDestroyed.
class CancelSource {
public:
    CancelSource() : _state(new detail::CancelState) {}
    CancelSource(CancelSource&&) = default;
    CancelSource& operator=(CancelSource other) {
        std::swap(_state, other._state);
        return *this;
    }
    ~CancelSource() { Cancel(); }

    CancelToken Token() const { return CancelToken(_state); }
    bool IsCancelled() const { return !_state || _state->Cancelled; }
    void Cancel();
    // Gives the source a new token without cancelling the old one. Waits that have the old token can no
    // longer be cancelled.
    void Detach() { _state = detail::IntrusivePtr(new detail::CancelState); }

private:
    detail::IntrusivePtr<detail::CancelState> _state;
};

}  // namespace Orvanta
