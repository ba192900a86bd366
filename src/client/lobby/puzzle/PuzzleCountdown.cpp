#include "lobby/puzzle/PuzzleCountdown.h"

#include <algorithm>

#include "account/FrontendServiceClient.h"
#include "tasks/Waits.h"

namespace Orvanta {

Routine CountDownToNextPuzzle(std::function<void(double seconds)> show) {
    constexpr double shortest = 30;  // seconds
    const DateTime end = FrontendServiceClient::Instance().DailyPuzzleExpirationTime;
    const double begun = Time().UnscaledNow();
    double least = end.SecondsSince(Time().UtcNow());
    for (;;) {
        const double left = end.SecondsSince(Time().UtcNow());
        show(std::max(left, 0.));
        const bool isOver = left <= 0 || left > least;
        if (isOver && Time().UnscaledNow() >= begun + shortest) co_return;
        least = std::min(left, least);
        co_await UnscaledDelay(1);
    }
}

}  // namespace Orvanta
