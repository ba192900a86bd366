#include "online/StayConnected.h"

#include <algorithm>

#include "backend/calls/RpcError.h"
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
            if (pause == 0)
                LogCurrentException("The line to the backend broke");  // once, however long that lasts
            if (error.Code == StatusCode::Unimplemented) co_return;    // this backend knows no such line
        }
        pause = std::clamp(pause * 1.5, shortest, longest);
        co_await UnscaledDelay(pause, open);
    }
}

}  // namespace Orvanta
