/*
 * Runs an endless loop that reads the remaining time anew every second, so it goes on until its
 * Routine is ended.
 */
#include "lobby/RefillCountdown.h"

#include "account/FrontendServiceClient.h"
#include "tasks/Waits.h"

namespace Orvanta {

Routine CountDownToRefill(std::function<double()> secondsLeft, std::function<void(double seconds)> show) {
    for (;;) {
        const double left = secondsLeft();
        show(left);
        if (left <= 0) FrontendServiceClient::Instance().SyncOncePerMinute();
        co_await UnscaledDelay(1);
    }
}

}  // namespace Orvanta
