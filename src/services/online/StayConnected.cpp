#include "online/StayConnected.h"

#include <algorithm>

#include "connection/calls/RpcError.h"
#include "core/Clock.h"
#include "core/Log.h"
#include "tasks/Waits.h"

namespace Orvanta {

Task<> StayConnected(std::function<Task<>(CancelToken)> connect, CancelToken open) {
    constexpr double shortest = 1, longest = 3;  // seconds
    double pause = 0;
    for (;;) {
        const double begun = Time().UnscaledNow();
        const Task<> connection = connect(open);
        try {
            co_await All(connection, open);
            co_return;
        } catch (const RpcError& error) {
            const bool hasLasted = Time().UnscaledNow() - begun > longest;
            if (hasLasted) pause = 0;
            if (pause == 0) LogCurrentException("Lost the stream to the backend");  // once per outage
            if (error.Code == StatusCode::Unimplemented)
                co_return;  // the backend doesn't support this stream
        }
        pause = std::clamp(pause * 1.5, shortest, longest);
        co_await UnscaledDelay(pause, open);
    }
}

}  // namespace Orvanta
