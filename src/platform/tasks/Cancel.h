#pragma once

#include <exception>

#include "tasks/Held.h"
#include "tasks/Ring.h"

namespace Orvanta {

// What a cancelled wait throws: it ends the body, and the bodies that await it, unless one catches it.
struct Cancelled final : std::exception {
    const char* what() const noexcept override { return "cancelled"; }
};

namespace detail {
class Job;
struct CancelState {
    uint32_t Holders = 0;
    bool Cancelled = false;
    Ring<Job> Jobs;  // end when it is cancelled
};
}  // namespace detail

// Tells waits when to give up. An empty one never does.
class CancelToken {
public:
    CancelToken() = default;
    bool IsCancelled() const { return _state && _state->Cancelled; }

private:
    friend class CancelSource;
    friend class detail::Job;
    explicit CancelToken(detail::Held<detail::CancelState> state) : _state(std::move(state)) {}

    detail::Held<detail::CancelState> _state;
};

// Cancels the waits that were given its token: they end before Cancel returns, and a body that is running
// ends at its next wait. Doing it twice is harmless.
//
// It also cancels when it is destroyed or replaced, so `_blink = {}` ends the last run and is ready for the
// next. Only, a component isn't destroyed while a body still waits inside it: one that owns a source cancels
// it in OnDisabled or OnDestroyed.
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
    // Starts afresh and leaves those who wait with the old token alone: nothing cancels them any more.
    void Forget() { _state = detail::Held(new detail::CancelState); }

private:
    detail::Held<detail::CancelState> _state;
};

}  // namespace Orvanta
