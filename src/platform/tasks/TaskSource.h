#pragma once

#include "tasks/Task.h"

namespace Orvanta {

// A task that is completed by a call of Complete or Fail, for results that arrive in a callback: a network
// call, a loaded asset.
//
//     TaskSource<Reply> reply{cancel};
//     Send(request, [reply](Reply received) { reply.Complete(received); });
//     Use(co_await reply);
//
// Only the first call of Complete or Fail counts. Later calls are ignored, and so are calls after a
// cancellation. Complete and Fail resume the awaiting coroutines before they return.
template <class T = void>
class TaskSource : public Task<T> {
public:
    explicit TaskSource(
        const CancelToken& cancel = {}, std::source_location where = std::source_location::current())
        : Task<T>(new detail::TaskStateOf<T>) {
        this->_state->Where = where;
        detail::TaskState::CancelWith(cancel, *this->_state);
    }

    template <class Value = T>
    void Complete(Value value) const {
        if (this->Done()) return;
        static_cast<detail::TaskStateOf<T>&>(*this->_state).Value.emplace(std::move(value));
        detail::TaskState::Finish(this->_state);
    }
    void Complete() const requires std::is_void_v<T> { detail::TaskState::Finish(this->_state); }

    template <class Error>
    void Fail(Error error) const {
        detail::TaskState::Finish(this->_state, std::make_exception_ptr(std::move(error)));
    }
    void Fail(std::exception_ptr error) const { detail::TaskState::Finish(this->_state, std::move(error)); }
};

}  // namespace Orvanta
