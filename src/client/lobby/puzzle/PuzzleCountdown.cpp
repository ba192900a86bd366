#include "lobby/puzzle/PuzzleCountdown.h"

#include <algorithm>
#include <limits>

#include "account/FrontendServiceClient.h"
#include "tasks/Waits.h"

namespace Orvanta {

Routine CountDownToNextPuzzle(std::function<void(double secondsLeft)> show) {
    // Callers request the next puzzle after the countdown. This minimum limits their requests if a clock is
    // wrong.
    constexpr double minDuration = 30;  // seconds
    const double earliestEnd = Time().UnscaledNow() + minDuration;
    const DateTime puzzleEnd = FrontendServiceClient::Instance().DailyPuzzleExpirationTime;
    double previousSecondsLeft = std::numeric_limits<double>::infinity();
    bool isRequestDue = false;  // once true, stays true until earliestEnd
    for (;;) {
        const double secondsLeft = Time().SecondsUntil(puzzleEnd);
        show(std::max(secondsLeft, 0.));
        const bool isTimeUp = secondsLeft <= 0;
        // The remaining time only grows if this device's clock was set back. Then this time can't be trusted,
        // so the countdown ends, and the caller requests the puzzle from the backend.
        const bool wasClockSetBack = secondsLeft > previousSecondsLeft;
        if (isTimeUp || wasClockSetBack) isRequestDue = true;
        if (isRequestDue && Time().UnscaledNow() >= earliestEnd) co_return;
        previousSecondsLeft = secondsLeft;
        co_await UnscaledDelay(1);
    }
}

}  // namespace Orvanta
