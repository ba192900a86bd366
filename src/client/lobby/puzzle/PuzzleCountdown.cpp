#include "lobby/puzzle/PuzzleCountdown.h"

#include <algorithm>

#include "account/FrontendServiceClient.h"
#include "tasks/Waits.h"

namespace Orvanta {

Routine CountDownToNextPuzzle(std::function<void(double secondsLeft)> show) {
    // Callers request the next puzzle after the countdown. If a clock is wrong, this limits their requests.
    constexpr double minDuration = 30;  // seconds
    const DateTime puzzleEnd = FrontendServiceClient::Instance().DailyPuzzleExpirationTime;
    const double startTime = Time().UnscaledNow();
    double lowestSecondsLeft = puzzleEnd.SecondsSince(Time().UtcNow());
    for (;;) {
        const double secondsLeft = puzzleEnd.SecondsSince(Time().UtcNow());
        show(std::max(secondsLeft, 0.));
        const bool isTimeUp = secondsLeft <= 0;
        const bool wasClockSetBack = secondsLeft > lowestSecondsLeft;  // otherwise, the seconds only decrease
        const bool hasMinDuration = Time().UnscaledNow() >= startTime + minDuration;
        if ((isTimeUp || wasClockSetBack) && hasMinDuration) co_return;
        lowestSecondsLeft = std::min(secondsLeft, lowestSecondsLeft);
        co_await UnscaledDelay(1);
    }
}

}  // namespace Orvanta
