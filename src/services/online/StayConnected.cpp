#include "online/StayConnected.h"

#include <algorithm>

#include "connection/calls/RpcError.h"
#include "core/Clock.h"
#include "core/Log.h"
#include "tasks/Waits.h"

namespace Orvanta {

Task<> StayConnected(std::function<Task<>(CancelToken)> connect, CancelToken open) {
    constexpr double minPause = 1, maxPause = 3;  // seconds
    double pause = 0;
    for (;;) {
        const double start = Time().UnscaledNow();
        const Task<> connection = connect(open);
        try {
            co_await All(connection, open);
            co_return;
        } catch (const RpcError& error) {
            const bool hasLasted = Time().UnscaledNow() - start > maxPause;
            if (hasLasted) pause = 0;
            if (pause == 0) LogCurrentException("Lost the stream to the backend");  // once per outage
            if (error.Code == StatusCode::Unimplemented)
                co_return;  // the backend doesn't support this stream
        }
        pause = std::clamp(pause * 1.5, minPause, maxPause);
        co_await UnscaledDelay(pause, open);
    }
}

}  // namespace Orvanta
