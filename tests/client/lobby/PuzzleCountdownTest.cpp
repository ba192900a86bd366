/*
 * Runs the puzzle countdown frame by frame against a clock that may be wrong or jump, and checks
 * that it ends in time and doesn't report negative seconds.
 */
#include "lobby/puzzle/PuzzleCountdown.h"

#include "account/ClientWithTestBackend.h"

namespace Orvanta {
namespace {

class PuzzleCountdown : public ClientWithTestBackend {};

TEST_F(PuzzleCountdown, EndsInTimeEvenIfTheClockIsWrong) {
    constexpr double day = 24 * 60 * 60;
    const DateTime start = Time().UtcNow();
    const struct {
        const char* clock;
        double left, jump;  // seconds until the next puzzle, and by which the clock jumps after 50 seconds
        int expectedSeconds;
    } cases[] = {
        {"is right", 100, 0, 100},
        {"is ahead", -day, 0, 30},
        {"is set back", 100, -day, 51},
        {"is put forward", day, day, 51},
    };
    for (const auto& c : cases) {
        Time().Drive(start);
        Client().DailyPuzzleExpirationTime = start.AddSeconds(c.left);
        double minimumLeft = day;
        const Routine countdown =
            CountDownToNextPuzzle([&minimumLeft](double left) { minimumLeft = std::min(minimumLeft, left); });
        int seconds = 0;
        for (; !countdown.Done() && seconds < 200; ++seconds) {
            // A frame lasts one second here. Both jumping cases end about one frame after the
            // jump, even though a clock that was set back by a day still has 50 + 86400 = 86450
            // seconds to go.
            if (seconds == 50) Time().Drive(start.AddSeconds(seconds + c.jump));
            RunFrame(1);
        }
        EXPECT_NEAR(seconds, c.expectedSeconds, 2) << c.clock;
        EXPECT_GE(minimumLeft, 0) << c.clock;
    }
}

}  // namespace
}  // namespace Orvanta
