#include "lobby/puzzle/PuzzleCountdown.h"

#include <algorithm>

#include "account/FrontendServiceClient.h"
#include "tasks/Waits.h"

namespace Orvanta {

Routine CountDownToNextPuzzle(std::function<void(double seconds)> show) {
    constexpr double minDuration = 30;  // seconds
    const DateTime end = FrontendServiceClient::Instance().DailyPuzzleExpirationTime;
    const double start = Time().UnscaledNow();
    double minSecondsLeft = end.SecondsSince(Time().UtcNow());
    for (;;) {
        const double secondsLeft = end.SecondsSince(Time().UtcNow());
        show(std::max(secondsLeft, 0.));
        const bool isOver = secondsLeft <= 0 || secondsLeft > minSecondsLeft;
        if (isOver && Time().UnscaledNow() >= start + minDuration) co_return;
        minSecondsLeft = std::min(secondsLeft, minSecondsLeft);
        co_await UnscaledDelay(1);
    }
}

}  // namespace Orvanta
