#include "lobby/puzzle/PuzzleCountdown.h"

#include <algorithm>

#include "account/FrontendServiceClient.h"
#include "tasks/Waits.h"

namespace Orvanta {

Routine CountDownToNextPuzzle(std::function<void(double secondsLeft)> show) {
    // Callers request the next puzzle after the countdown. If a clock is wrong, this limits their requests.
    constexpr double minDuration = 30;  // seconds
    const double earliestEnd = Time().UnscaledNow() + minDuration;
    const DateTime puzzleEnd = FrontendServiceClient::Instance().DailyPuzzleExpirationTime;
    double lowestSecondsLeft = puzzleEnd.SecondsSince(Time().UtcNow());
    for (;;) {
        const double secondsLeft = puzzleEnd.SecondsSince(Time().UtcNow());
        show(std::max(secondsLeft, 0.));
        const bool isTimeUp = secondsLeft <= 0;
        // If this device's clock is set back, the seconds increase. They can't be trusted then, so the caller
        // should ask the backend for the current puzzle.
        const bool wasClockSetBack = secondsLeft > lowestSecondsLeft;
        const bool mayHaveNextPuzzle = isTimeUp || wasClockSetBack;
        if (mayHaveNextPuzzle && Time().UnscaledNow() >= earliestEnd) co_return;
        lowestSecondsLeft = std::min(secondsLeft, lowestSecondsLeft);
        co_await UnscaledDelay(1);
    }
}

}  // namespace Orvanta
