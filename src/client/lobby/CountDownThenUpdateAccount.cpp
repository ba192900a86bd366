/*
 * Loops once a second without ever returning, even after the time is over.
 */
#include "lobby/CountDownThenUpdateAccount.h"

#include "account/FrontendServiceClient.h"
#include "tasks/Waits.h"

namespace Orvanta {

Routine CountDownThenUpdateAccount(
    std::function<double()> getSecondsLeft, std::function<void(double secondsLeft)> show) {
    for (;;) {
        // Asked anew each round, so a later target time restarts the countdown.
        const double secondsLeft = getSecondsLeft();
        show(secondsLeft);
        if (secondsLeft <= 0) FrontendServiceClient::Instance().SyncOncePerMinute();
        co_await UnscaledDelay(1);
    }
}

}  // namespace Orvanta
