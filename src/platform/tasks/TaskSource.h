#pragma once

#include "tasks/Task.h"

namespace Orvanta {

// A task that somebody else ends, for answers that come from elsewhere: a network call, a loaded asset.
//
//     TaskSource<Reply> reply{cancel};
//     Send(request, [reply](Reply received) { reply.Set(received); });
//     Use(co_await reply);
//
// Only the first end counts: a late answer, or one after cancelling, is dropped. Those who await it go on
// inside Set and Fail.
template <class T = void>
class TaskSource : public Task<T> {
public:
    explicit TaskSource(
        const CancelToken& cancel = {}, std::source_location where = std::source_location::current())
        : Task<T>(new detail::JobOf<T>) {
        this->_job->Where = where;
        detail::Job::CancelWith(cancel, *this->_job);
    }

    template <class Value = T>
    void Set(Value value) const {
        if (this->Done()) return;
        static_cast<detail::JobOf<T>&>(*this->_job).Value.emplace(std::move(value));
        detail::Job::Finish(this->_job);
    }
    void Set() const requires std::is_void_v<T> { detail::Job::Finish(this->_job); }

    template <class Error>
    void Fail(Error error) const {
        detail::Job::Finish(this->_job, std::make_exception_ptr(std::move(error)));
    }
    void Fail(std::exception_ptr error) const { detail::Job::Finish(this->_job, std::move(error)); }
};

}  // namespace Orvanta
