#include "online/StayConnected.h"

#include <algorithm>

#include "connection/calls/RpcError.h"
#include "core/Clock.h"
#include "core/Log.h"
#include "tasks/Waits.h"

namespace Orvanta {

Task<> StayConnected(std::function<Task<>(CancelToken)> connect, CancelToken cancel) {
    constexpr double minDelay = 1, maxDelay = 3;  // seconds
    double delay = 0;                             // 0 if the last connection has worked
    for (;;) {
        const double startTime = Time().UnscaledNow();
        const Task<> connection = connect(cancel);
        try {
            co_await All(connection, cancel);
            co_return;
        } catch (const RpcError& error) {
            const bool hasWorked = Time().UnscaledNow() - startTime > maxDelay;
            if (hasWorked) delay = 0;
            if (delay == 0) LogCurrentException("Lost the stream to the backend");  // once per outage
            const bool isUnsupported = error.Code == StatusCode::Unimplemented;  // by the backend's version
            if (isUnsupported) co_return;
        }
        delay = std::clamp(delay * 1.5, minDelay, maxDelay);
        co_await UnscaledDelay(delay, cancel);
    }
}

}  // namespace Orvanta
