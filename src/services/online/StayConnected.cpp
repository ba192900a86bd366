/*
 * Each pass of the loop is one attempt. Only an RpcError leads to another pass; other exceptions
 * leave the coroutine. The delay and the log flag carry over between passes, and a stream that
 * lasted resets both.
 */
#include "online/StayConnected.h"

#include <algorithm>

#include "connection/calls/RpcError.h"
#include "core/Clock.h"
#include "core/Log.h"
#include "tasks/Waits.h"

namespace Orvanta {

Task<> StayConnected(std::function<Task<>(CancelToken)> runStream, CancelToken cancel) {
    constexpr double minDelay = 1, maxDelay = 3;  // seconds between two attempts
    constexpr double minLifetime = 3;  // seconds; if a stream fails earlier, it probably never connected
    double delay = minDelay;
    bool isOutageLogged = false;
    for (;;) {
        const double startTime = Time().UnscaledNow();
        const Task<> stream = runStream(cancel);
        try {
            co_await Cancellable(stream, cancel);
            co_return;  // not an error: the backend has ended the stream
        } catch (const RpcError& error) {
            const bool wasConnected = Time().UnscaledNow() - startTime > minLifetime;
            if (wasConnected) {
                delay = minDelay;
                isOutageLogged = false;
            }
            // Logs once per outage, however many attempts fail in a row. This comes before the
            // check for Unimplemented, so that this error is logged too.
            if (!isOutageLogged) LogCurrentException("Lost the stream to the backend");
            isOutageLogged = true;
            const bool doesBackendSupportStream = error.Code != StatusCode::Unimplemented;
            if (!doesBackendSupportStream) co_return;
        }
        co_await UnscaledDelay(delay, cancel);
        // Successive failures wait 1, 1.5, 2.25 and then 3 seconds, as 3.375 exceeds the maximum.
        delay = std::min(delay * 1.5, maxDelay);
    }
}

}  // namespace Orvanta
